namespace Vantorix.Server;

/// <summary>
/// Marks a record that belongs to no player. The store puts a character before its id that no player's id can contain.
/// Players choose their own ids, so one of them could otherwise take the id of this record, and delete it together with
/// his account.
/// </summary>
interface ISharedRecord;
