using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>
/// Tells this device and the server whether anything was won, bought or reached between two saves: if not, both have
/// the same digest. A new version of the game may calculate another digest of the same progress, because its lists
/// differ, or because it adapts the progress when it starts (<see cref="SaveMigrations"/>). So the digest from the end
/// of the last run stays valid until the player wins something.
/// </summary>
static class PossessionsDigest
{
    /// <summary>Contains the digest, and a hash of the progress that was stored with it.</summary>
    const string StorageKey = "possessions";

    /// <summary>Returns the digest from the end of the last run.</summary>
    static Func<string>? readLastDigest;

    /// <summary>
    /// What this version calculates for the progress at the start, and the digest from the end of the last run.
    /// </summary>
    static Lazy<(string Calculated, string Last)>? start;

    static PossessionsDigest() =>
        World.OnReset(static () =>
        {
            readLastDigest = null;
            start = null;
        });

    public static string Get(PlayerProgress progress)
    {
        string digest = progress.CalculatePossessionsDigest();
        return digest == start?.Value.Calculated ? start.Value.Last : digest;
    }

    /// <summary>Call this before the progress is adapted to this version.</summary>
    internal static void ReadLast()
    {
        if (
            SavedValues.GetString(StorageKey).Split(' ') is [var storedProgress, var digest]
            && storedProgress == HashStoredProgress()
        )
        {
            readLastDigest = () => digest;
            return;
        }
        // The game was killed, or that version did not store the digest yet. It has probably calculated the same one.
        Func<PlayerProgress> progress = ProgressStore.CopyStore();
        readLastDigest = () => progress().CalculatePossessionsDigest();
    }

    /// <summary>Call this after the progress was adapted, and before the player can win anything.</summary>
    internal static void KeepLast()
    {
        if (readLastDigest is not { } readLast)
            return;
        Func<PlayerProgress> progress = ProgressStore.CopyStore();
        start = new(() => (progress().CalculatePossessionsDigest(), readLast()));
    }

    /// <summary>Call this at the end of a run, whenever the progress was stored.</summary>
    internal static void StoreForNextRun() =>
        SavedValues.SetString(StorageKey, $"{HashStoredProgress()} {Get(ProgressStore.CopyStore()())}");

    static string HashStoredProgress() =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(SavedValues.GetString(SaveData.StoreKey))));
}
