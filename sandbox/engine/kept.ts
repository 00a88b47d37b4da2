/**
 * Data that belongs to a tenant, a rider or another record, made when first asked for. A subsystem keeps
 * its own this way and needs no entry in a common state; a reset makes new tenants and so forgets it all.
 */
export function kept<Owner extends object, Value>(make: (owner: Owner) => Value): (owner: Owner) => Value {
  const values = new WeakMap<Owner, Value>();
  return (owner) => {
    const held = values.get(owner);
    if (held !== undefined) return held;
    const made = make(owner);
    values.set(owner, made);
    return made;
  };
}
