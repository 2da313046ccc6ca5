using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A battle between two clans, with all its fights and its chat.</summary>
public sealed class ClanWar : IShared
{
    /// <summary>
    /// One of the two clans, with its name and emblem at the start, because it may no longer exist at the end.
    /// </summary>
    public sealed class Side
    {
        public int clan;
        public int emblem;
        public string name = "";

        /// <summary>
        /// Simulated players from neither clan. They fight for a clan of real players while none of its members is
        /// ready.
        /// </summary>
        public List<string> helpers = [];
    }

    public string id = "";
    public Side[] sides = [];
    public long begin;
    public long end;

    /// <summary>From the point of view of the first side, in the order in which they ended.</summary>
    public List<ClanPvPHistory> fights = [];

    public List<ChatReceipt> talk = [];

    /// <summary>Number of rounds in which simulated members have fought each other.</summary>
    public int rounds;

    public bool isOver;

    /// <summary>Whether new fights can start. The last ones may end later.</summary>
    public bool IsOn(long now) => !isOver && now < end;

    public int SideOf(int clan) => Array.FindIndex(sides, side => side.clan == clan);

    public int WinsOf(int side) => fights.Count(fight => fight.win == (side == 0));

    public int FightsOf(string player) => fights.Count(fight => fight.userId == player || fight.opUserId == player);

    public ClanPvPMatch SeenBy(int clan)
    {
        int own = SideOf(clan);
        Side ownSide = sides[own];
        Side opponents = sides[1 - own];
        return new()
        {
            matchId = id,
            clanName = ownSide.name,
            clanAvatar = ownSide.emblem,
            opClanId = opponents.clan,
            opClanName = opponents.name,
            opClanAvatar = opponents.emblem,
            beginTime = begin,
            endTime = end,
            wins = WinsOf(own),
            opWins = WinsOf(1 - own),
        };
    }

    /// <summary>Latest first.</summary>
    public List<ClanPvPHistory> FightsSeenBy(int clan, int maxCount) =>
        [
            .. fights
                .AsEnumerable()
                .Reverse()
                .Take(maxCount)
                .Select(fight => fight.clanId == clan ? fight : SwapSides(fight)),
        ];

    public static ClanPvPHistory SwapSides(ClanPvPHistory fight) =>
        new()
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

/// <summary>Battles of a clan.</summary>
public sealed class ClanFront
{
    /// <summary>The running battle, and the last one that has ended.</summary>
    public string war = "";
    public string last = "";

    /// <summary>Battles before that one, latest first.</summary>
    public List<string> older = [];

    [JsonIgnore]
    public IEnumerable<string> Past => last == "" ? [] : older.Prepend(last);

    /// <summary>When the next simulated clan challenges this one.</summary>
    public long nextChallenge;
}

/// <summary>
/// Links a player to his battle, so that <see cref="Store.Move"/> also replaces his id there when he creates an
/// account.
/// </summary>
public sealed class ClanFlyer
{
    public string war = "";
}

/// <summary>All battles and challenges that have not ended yet.</summary>
public sealed class ClanWarsOpen : IShared
{
    public List<string> wars = [];
    public List<ClanPvPReq> challenges = [];
}
