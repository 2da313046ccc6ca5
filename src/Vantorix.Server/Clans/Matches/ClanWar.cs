using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A battle between two clans, with all that came of it.</summary>
public sealed class ClanWar : IShared
{
    /// <summary>One of the two, as it was called when it began: it may be gone by the end.</summary>
    public sealed class Side
    {
        public int clan, emblem;
        public string name = "";

        /// <summary>Made-up pilots of no part in this battle. They fly for a clan of real players as long as none of those is here.</summary>
        public List<string> helpers = [];
    }

    public string id = "";
    public Side[] sides = [];
    public long begin, end;

    /// <summary>As the first side sees them, in the order of their ends.</summary>
    public List<ClanPvPHistory> fights = [];

    public List<ChatReceipt> talk = [];

    /// <summary>How far the fights among made-up members have come.</summary>
    public int rounds;

    public bool isOver;

    /// <summary>New fights are agreed on until then. The last ones may take longer.</summary>
    public bool IsOn(long now) => !isOver && now < end;

    public int SideOf(int clan) => Array.FindIndex(sides, side => side.clan == clan);

    public int WinsOf(int side) => fights.Count(fight => fight.win == (side == 0));

    public int FightsOf(string player) => fights.Count(fight => fight.userId == player || fight.opUserId == player);

    public ClanPvPMatch SeenBy(int clan)
    {
        int own = SideOf(clan);
        (Side we, Side they) = (sides[own], sides[1 - own]);
        return new()
        {
            matchId = id,
            clanName = we.name,
            clanAvatar = we.emblem,
            opClanId = they.clan,
            opClanName = they.name,
            opClanAvatar = they.emblem,
            beginTime = begin,
            endTime = end,
            wins = WinsOf(own),
            opWins = WinsOf(1 - own),
        };
    }

    /// <summary>The latest first.</summary>
    public List<ClanPvPHistory> FightsSeenBy(int clan, int most) =>
        [.. fights.AsEnumerable().Reverse().Take(most).Select(fight => fight.clanId == clan ? fight : Turned(fight))];

    public static ClanPvPHistory Turned(ClanPvPHistory fight) => new()
    {
        matchId = fight.matchId,
        clanId = fight.opClanId,
        opClanId = fight.clanId,
        userId = fight.opUserId,
        opUserId = fight.userId,
        name = fight.opName,
        opName = fight.name,
        cp = fight.opCp,
        opCp = fight.cp,
        win = !fight.win,
        timestamp = fight.timestamp,
        avaOff = fight.opAvaOff,
        opAvaOff = fight.avaOff,
    };
}

/// <summary>What a clan has to do with battles.</summary>
public sealed class ClanFront
{
    /// <summary>The one that goes on, and the last one that is over.</summary>
    public string war = "", last = "";

    /// <summary>Those before it, the latest first.</summary>
    public List<string> older = [];

    [JsonIgnore]
    public IEnumerable<string> Past => last == "" ? [] : older.Prepend(last);

    /// <summary>When a made-up clan challenges it next.</summary>
    public long nextChallenge;
}

/// <summary>By this a battle knows its flyer again when he makes an account.</summary>
public sealed class ClanFlyer
{
    public string war = "";
}

/// <summary>What has not come to its end yet.</summary>
public sealed class ClanWarsOpen : IShared
{
    public List<string> wars = [];
    public List<ClanPvPReq> challenges = [];
}
