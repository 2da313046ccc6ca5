namespace Vantorix.Game;

/// <summary>Events of the other players: who is out, and traps in both directions.</summary>
public sealed partial class SurvivalManager
{
    readonly HashSet<string> queuedPlayers = [];

    /// <summary>Players who are out and have not been shown yet, in order.</summary>
    public Queue<PvPSurvivalUser> FallenPlayers { get; } = [];

    /// <summary>The latest trap that this player has sent or received.</summary>
    public SurvivalTrapNews? Trap { get; private set; }

    void QueueFallenPlayers(PvPSurvivalRoom room)
    {
        // The list is sorted by place, so the first player who went down is the last one in it.
        for (int i = room.users.Count - 1; i >= 0; i--)
        {
            PvPSurvivalUser user = room.users[i];
            if (user.dead && queuedPlayers.Add(user.id))
                FallenPlayers.Enqueue(user);
        }
    }

    public void SendTrap(int trap) =>
        GameRequests.SendClanRequest(
            new TrapPvPSurvivalRequest { roomId = Room.roomId, trapId = trap },
            reply =>
            {
                if (reply.victimName == "" || !GameObject.IsAlive())
                    return;
                ShowTrapNews(new(true, reply.victimName, reply.victimTop, reply.trapId));
                SoundManager.Instance.PlaySoundFx("attack-sent");
            }
        );

    void ReceiveTrap(PvPSurvivalTrap trap, int place)
    {
        if (HasFallen || !IsFlying || !Enum.IsDefined((TrapType)trap.trapId))
            return;
        ShowTrapNews(new(false, trap.name, place, trap.trapId));
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_DANGER);
        TrapManager.instance?.Send((TrapType)trap.trapId);
    }

    void ShowTrapNews(SurvivalTrapNews news)
    {
        Trap = news;
        Changed.Raise();
    }
}

/// <param name="IsMine">Whether this player has sent the trap.</param>
/// <param name="Name">Name of the other player.</param>
public sealed record SurvivalTrapNews(bool IsMine, string Name, int Place, int Kind);
