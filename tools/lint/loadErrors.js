/** What couldn't load offers another try, which a bare `ErrorState` with the failure's text would lack. */
export const loadErrors = {
  create: (context) => ({
    JSXOpeningElement({ name, attributes }) {
      if (name.name !== 'ErrorState') return
      const description = attributes.find((attribute) => attribute.name?.name === 'description')
      const called = description?.value?.expression?.callee?.name
      if (called !== 'errorMessage' && called !== 'errorText') return
      context.report({
        node: description,
        message: 'Use LoadErrorState: it says what went wrong, and offers another try',
      })
    },
  }),
}
