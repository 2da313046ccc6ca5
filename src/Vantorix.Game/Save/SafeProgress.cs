namespace Vantorix.Game;

/// <summary>
/// Progress that the previous player has left on this device. It is safe, because the server has a copy of it under
/// that player's id. The new player's save may therefore replace it without a question. If the new player wins
/// something before that save arrives, the digest no longer matches the progress, and the game asks after all.
/// </summary>
static class SafeProgress
{
    /// <summary>Contains the new player's id and the digest, with a space between them.</summary>
    const string StorageKey = "lastSwitch";

    /// <summary>Digest of the safe progress; empty if there is none.</summary>
    public static string Digest => SaveData.GetString(StorageKey).Split(' ')[^1];

    /// <summary>
    /// Marks the progress on this device as safe. Does nothing if the player has changed again, or if the new player's
    /// save has already arrived.
    /// </summary>
    public static void Mark(string newPlayerId)
    {
        if (newPlayerId == CurrentPlayer.LoginId && ServerIdentity.GetSaveVersion(newPlayerId) == 0)
            SaveData.SetString(StorageKey, $"{newPlayerId} {ProgressSync.AcceptedDigest}");
    }

    public static void Forget() => SaveData.SetString(StorageKey, "");
}
