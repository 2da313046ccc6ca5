namespace Vantorix.Game;

/// <summary>Events of the other players: defeats, and traps in both directions.</summary>
public sealed partial class SurvivalRace
{
    readonly HashSet<string> queuedDefeatedPlayerIds = [];

    /// <summary>Defeated players who have not been shown yet, in order.</summary>
    public Queue<RacerInfo> DefeatedPlayers { get; } = [];

    /// <summary>The latest trap that this player has sent or received.</summary>
    public SurvivalTrapNews? LatestTrap { get; private set; }

    void QueueDefeatedPlayers(SurvivalRaceState state)
    {
        // The list is sorted by place, so the player who was defeated first is the last one in it.
        for (int i = state.Racers.Count - 1; i >= 0; i--)
        {
            RacerInfo racer = state.Racers[i];
            if (racer.IsDefeated && queuedDefeatedPlayerIds.Add(racer.PlayerId))
                DefeatedPlayers.Enqueue(racer);
        }
    }

    public void SendTrap(int trap) =>
        ClanRequests.Send(
            new SendSurvivalTrapRequest { RaceId = State.Id, TrapKind = trap },
            reply =>
            {
                if (reply.VictimName == "" || !GameObject.Exists())
                    return;
                ShowTrapNews(new(IsMine: true, reply.VictimName, reply.VictimPlace, reply.TrapKind));
                SoundManager.Instance.PlayEffect("attack-sent");
            }
        );

    void ReceiveTrap(SurvivalTrap trap, int senderPlace)
    {
        if (IsDefeated || !IsFlying || !Enum.IsDefined((TrapType)trap.TrapKind))
            return;
        ShowTrapNews(new(IsMine: false, trap.SenderName, senderPlace, trap.TrapKind));
        SoundManager.Instance.PlayEffect(Sounds.Danger);
        TrapManager.Instance?.Send((TrapType)trap.TrapKind);
    }

    void ShowTrapNews(SurvivalTrapNews news)
    {
        LatestTrap = news;
        Changed.Raise();
    }
}

/// <summary>A trap that this player has sent or received.</summary>
/// <param name="IsMine">Whether this player has sent the trap.</param>
public sealed record SurvivalTrapNews(bool IsMine, string OtherPlayerName, int OtherPlayerPlace, int TrapNumber);
