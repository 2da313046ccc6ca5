namespace Vantorix.Server;

/// <summary>A clan's present boss.</summary>
public sealed class ClanRaid
{
    public int number;

    /// <summary>When it came, when it goes, when it fell (0 while it stands), and when the next one comes.</summary>
    public long begin, end, beaten, next;

    /// <summary>All its health, and what real players have taken of it.</summary>
    public long total, dealt;

    /// <summary>What a member is expected to do to a boss. It follows what they really do.</summary>
    public long strength;

    public Dictionary<string, Fighter> fighters = [];

    public sealed class Fighter
    {
        public long score, since;

        /// <summary>Entries by their kind, all fights, and the last one that was reported.</summary>
        public int[] entries = new int[3];
        public int fights, told;

        /// <summary>What the last fight was paid with.</summary>
        public ClanBossEntry last;

        public bool isPaid;
    }
}
