namespace Vantorix.Server;

/// <summary>
/// Marks a record that belongs to no player. The store adds a prefix to its id that no player id can have. Otherwise a
/// player could choose an id that looks like it, and delete the record together with his account.
/// </summary>
interface IShared;
