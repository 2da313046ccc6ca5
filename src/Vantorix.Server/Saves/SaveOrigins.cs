using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// What the server knows about a player's installations of the game, to tell whether a save continues the stored one.
/// </summary>
public sealed class SaveOrigins
{
    /// <summary>Limit for each of the lists below.</summary>
    const int MaxEntries = 30;

    /// <summary>Digest of the last save that was accepted from each installation, newest last.</summary>
    [JsonPropertyName("all")]
    public List<(string Installation, string Digest)> AcceptedSaves = [];

    /// <summary>
    /// If the player has created an account as a guest: the guest who has played on that device since.
    /// </summary>
    [JsonPropertyName("maker")]
    public string CreatorGuestId = "";

    /// <summary>Id of the device on which the account was created.</summary>
    [JsonPropertyName("makerDevice")]
    public string CreatorDeviceId = "";

    /// <summary>Digest of the player's progress when the account was created.</summary>
    [JsonPropertyName("brought")]
    public string CreatorProgressDigest = "";

    /// <summary>
    /// Installations whose last save was refused because another one is stored here. Their next save shows which of the
    /// two the player has chosen.
    /// </summary>
    [JsonPropertyName("asked")]
    public List<string> InstallationsInConflict = [];

    /// <summary>
    /// Digests of the saves that the server has sent to installations after refusing theirs. A game may have adopted
    /// any of these, and may have been closed before it could say so.
    /// </summary>
    [JsonPropertyName("sent")]
    public List<(string Installation, string Digest)> SentSaves = [];

    /// <summary>When the player last gave up a save that was kept.</summary>
    [JsonPropertyName("replaced")]
    public DateTime? LastReplacementTime;

    /// <summary>
    /// Whether the account was created on this guest's device, and he still has the progress from that time.
    /// </summary>
    public bool WasCreatedBy(string guestId, PlayerSave? guest) =>
        CreatorGuestId == guestId && CreatorProgressDigest == (guest?.PossessionsDigest ?? "");

    /// <summary>Records that a save was refused, and that the stored one was sent instead.</summary>
    public void RecordConflict(PlayerSave received, PlayerSave stored)
    {
        InstallationsInConflict.Remove(received.InstallationId);
        InstallationsInConflict.Add(received.InstallationId);
        if (InstallationsInConflict.Count > MaxEntries)
            InstallationsInConflict.RemoveAt(0);
        (string, string) sentSave = (received.InstallationId, stored.PossessionsDigest);
        if (received.PossessionsDigest != stored.PossessionsDigest && !SentSaves.Contains(sentSave))
            SentSaves.Add(sentSave);
        if (SentSaves.Count > MaxEntries)
            SentSaves.RemoveAt(0);
    }

    /// <summary>
    /// Whether the server has had this progress before: it has accepted it from this installation or sent it there, or
    /// the account was created with it.
    /// </summary>
    public bool IsKnown(PlayerSave received)
    {
        (string, string) save = (received.InstallationId, received.PossessionsDigest);
        bool isCreatorsProgress = CreatorProgressDigest != "" && received.PossessionsDigest == CreatorProgressDigest;
        return AcceptedSaves.Contains(save) || SentSaves.Contains(save) || isCreatorsProgress;
    }

    /// <summary>
    /// Records that a save was accepted. It shows what its installation has now, so earlier saves from there or sent
    /// there no longer matter.
    /// </summary>
    public void RecordAccepted(PlayerSave accepted)
    {
        SentSaves.RemoveAll(entry => entry.Installation == accepted.InstallationId);
        AcceptedSaves.RemoveAll(entry => entry.Installation == accepted.InstallationId);
        AcceptedSaves.Add((accepted.InstallationId, accepted.PossessionsDigest));
        if (AcceptedSaves.Count > MaxEntries)
            AcceptedSaves.RemoveAt(0);
    }
}
