namespace Vantorix.Server;

/// <summary>The current boss of a clan.</summary>
public sealed class ClanRaid
{
    public int number;

    /// <summary>
    /// When the boss appears, when it leaves, when it was defeated (0 if it was not), and when the next one appears.
    /// </summary>
    public long begin;
    public long end;
    public long beaten;
    public long next;

    /// <summary>Full health, and the damage done by real players.</summary>
    public long total;
    public long dealt;

    /// <summary>Damage expected from each member. Adjusted after every boss to what they have really done.</summary>
    public long strength;

    public Dictionary<string, Fighter> fighters = [];

    public sealed class Fighter
    {
        public long score;
        public long since;

        /// <summary>Entries by kind, number of all fights, and the last one that was reported.</summary>
        public int[] entries = new int[3];
        public int fights;
        public int told;

        /// <summary>How the last fight was paid for.</summary>
        public ClanBossEntry last;

        public bool isPaid;
    }
}
