namespace Vantorix.Server;

/// <summary>
/// A record that is no player's. Its name may look or end like a player's id, which everybody chooses for himself: so the store keeps it under
/// one that nobody can have, and whoever deletes his account deletes nothing of others.
/// </summary>
interface IShared;
