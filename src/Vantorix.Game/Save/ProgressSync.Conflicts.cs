namespace Vantorix.Game;

// Handles conflicts: the server has a save that this device does not know, because the player's folder was deleted or
// the player continued on another device. "Remote" is the progress on the server, "local" that on this device.
public sealed partial class ProgressSync
{
    /// <summary>Digest of the progress that the server last accepted in this run.</summary>
    internal static string AcceptedDigest { get; private set; } = "";

    /// <summary>Whether the server has everything that was won on this device.</summary>
    internal static bool IsProgressOnServer => AcceptedDigest == PossessionsDigest.Get(ProgressStore.ReadProgress());

    /// <summary>Applies the response to a save. If the server has refused it, there is a conflict.</summary>
    /// <param name="sentDigest">Digest of the progress that was sent.</param>
    void ApplyResponse(UploadSaveResponse reply, string sentDigest)
    {
        if (reply.IsAccepted)
        {
            CurrentPlayer.MarkSynced(reply.StoredVersion);
            AcceptedDigest = sentDigest;
        }
        else if (HasUnfinishedBattle)
            isSyncRequested = true;
        else if (PlayerProgress.Parse(reply.ServerSaveJson) is { } remote)
            ResolveConflict(reply.StoredVersion, remote, reply.IsContinuationOfSentSave, sentDigest);
        else
            KeepLocal(reply.StoredVersion);
    }

    /// <summary>
    /// Decides between the server's save and the local one. Nothing that was won on this device is replaced without
    /// asking the player.
    /// </summary>
    /// <param name="continuesSentSave">
    /// Whether the player had the progress that was sent on another device, too, and played on there.
    /// </param>
    static void ResolveConflict(int version, PlayerProgress remote, bool continuesSentSave, string sentDigest)
    {
        PlayerProgress local = ProgressStore.ReadProgress();
        string localDigest = PossessionsDigest.Get(local);
        bool hasWonSinceSending = localDigest != sentDigest;
        if (CurrentPlayer.HasStartedOver || HasHardlyBegun(remote))
            KeepLocal(version);
        else if (IsLocalDispensable(local, localDigest, remote, isContinued: continuesSentSave && !hasWonSinceSending))
            ReplaceLocal(version, remote, SaveReplacementReason.NothingLost);
        else if (hasWonSinceSending)
            // The server's answer refers to older progress, so ask again with another save.
            isSyncRequested = true;
        else
            AskPlayer(version, remote, local);
    }

    /// <summary>Returns whether the player loses nothing if the server's save replaces the local progress.</summary>
    /// <param name="isContinued">Whether the server's save continues the local progress.</param>
    static bool IsLocalDispensable(PlayerProgress local, string localDigest, PlayerProgress remote, bool isContinued)
    {
        if (HasHardlyBegun(local) || SafeProgress.Digest == localDigest)
            return true;
        // A continuation that is behind means that the player has started over on the other device.
        return isContinued && IsAtLeastAsFar(remote, local);
    }

    /// <summary>Whether the game has hardly begun. Every new player has one VIP point.</summary>
    static bool HasHardlyBegun(PlayerProgress progress) =>
        progress is { CampaignLevel: <= 1, Crystals: <= 0, VipPoints: <= 1 };

    /// <summary>Returns whether the first progress is at least as far as the second.</summary>
    internal static bool IsAtLeastAsFar(PlayerProgress progress, PlayerProgress other) =>
        progress.WonLevels >= other.WonLevels && progress.VipLevel >= other.VipLevel;

    /// <summary>
    /// Lets the player choose. If the popup disappears without an answer, the save that is requested here brings it
    /// back.
    /// </summary>
    static void AskPlayer(int version, PlayerProgress remote, PlayerProgress local)
    {
        isSyncRequested = true;
        SavedGamePopup.Instance.ShowChoice(
            local,
            remote,
            restores =>
            {
                if (!restores)
                {
                    KeepLocal(version);
                    return;
                }
                ServerIdentity.BeginSaveNumberSeries();
                ReplaceLocal(version, remote, SaveReplacementReason.ChosenByPlayer);
            }
        );
    }

    /// <summary>Replaces the server's save, which has this version, with the local progress.</summary>
    static void KeepLocal(int version)
    {
        CurrentPlayer.MarkSynced(version);
        RequestSync();
    }
}
