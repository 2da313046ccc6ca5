using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// A battle between two clans, with all its fights and its chat. Times are in milliseconds since 1970.
/// </summary>
[StoredAs("ClanWar")]
public sealed class ClanBattle : ISharedRecord
{
    /// <summary>
    /// One of the two clans, with its name and emblem at the start, because it may no longer exist at the end.
    /// </summary>
    public sealed class Side
    {
        [JsonPropertyName("clan")]
        public int ClanId;

        [JsonPropertyName("emblem")]
        public int Emblem;

        [JsonPropertyName("name")]
        public string Name = "";

        /// <summary>
        /// Simulated players from neither clan. They fight for a clan of real players while none of its members is
        /// ready.
        /// </summary>
        [JsonPropertyName("helpers")]
        public List<string> HelperIds = [];
    }

    [JsonPropertyName("id")]
    public string Id = "";

    [JsonPropertyName("sides")]
    public Side[] Sides = [];

    [JsonPropertyName("begin")]
    public long StartTime;

    [JsonPropertyName("end")]
    public long EndTime;

    /// <summary>
    /// In the order in which they ended. Each is told from the point of view of the first side, whichever player has
    /// invited the other.
    /// </summary>
    [JsonPropertyName("fights")]
    public List<ClanBattleFight> Fights = [];

    [JsonPropertyName("talk")]
    public List<ChatMessage> ChatHistory = [];

    /// <summary>Number of rounds in which simulated members have fought each other.</summary>
    [JsonPropertyName("rounds")]
    public int SimulatedRoundCount;

    [JsonPropertyName("isOver")]
    public bool IsOver;

    /// <summary>Whether new fights can start. The last ones may end later.</summary>
    public bool CanStartFight(long now) => !IsOver && now < EndTime;

    /// <summary>Returns the index of a clan's side; -1 if it has no part in this battle.</summary>
    public int FindSideIndex(int clanId) => Array.FindIndex(Sides, side => side.ClanId == clanId);

    public int CountWins(int sideIndex)
    {
        // A fight counts as won if the player of the first side has won it.
        bool isFirstSide = sideIndex == 0;
        return Fights.Count(fight => fight.HasWon == isFirstSide);
    }

    public int CountFights(string playerId) =>
        Fights.Count(fight => fight.PlayerId == playerId || fight.OpponentPlayerId == playerId);

    /// <summary>Describes the battle from the point of view of one of the clans.</summary>
    public ClanBattleInfo CreateInfo(int clanId)
    {
        int ownIndex = FindSideIndex(clanId);
        Side ownSide = Sides[ownIndex];
        Side opponents = Sides[1 - ownIndex];
        return new()
        {
            Id = Id,
            ClanName = ownSide.Name,
            ClanEmblem = ownSide.Emblem,
            OpponentId = opponents.ClanId,
            OpponentName = opponents.Name,
            OpponentEmblem = opponents.Emblem,
            StartTime = StartTime,
            EndTime = EndTime,
            Wins = CountWins(ownIndex),
            OpponentWins = CountWins(1 - ownIndex),
        };
    }

    /// <summary>Returns the last fights from the point of view of one of the clans, latest first.</summary>
    public List<ClanBattleFight> GetLatestFights(int clanId, int maxCount) =>
        [
            .. Fights
                .AsEnumerable()
                .Reverse()
                .Take(maxCount)
                .Select(fight => fight.ClanId == clanId ? fight : SwapSides(fight)),
        ];

    /// <summary>Returns the fight from the point of view of the other player.</summary>
    public static ClanBattleFight SwapSides(ClanBattleFight fight) =>
        new()
        {
            BattleId = fight.BattleId,
            ClanId = fight.OpponentClanId,
            OpponentClanId = fight.ClanId,
            PlayerId = fight.OpponentPlayerId,
            OpponentPlayerId = fight.PlayerId,
            PlayerName = fight.OpponentName,
            OpponentName = fight.PlayerName,
            CombatPower = fight.OpponentCombatPower,
            OpponentCombatPower = fight.CombatPower,
            HasWon = !fight.HasWon,
            Timestamp = fight.Timestamp,
            PlayerAvatar = fight.OpponentAvatar,
            OpponentAvatar = fight.PlayerAvatar,
        };
}

/// <summary>The present battle of a clan, and earlier ones that it can look at.</summary>
[StoredAs("ClanFront")]
public sealed class ClanBattleRecord
{
    /// <summary>Empty while the clan has no battle.</summary>
    [JsonPropertyName("war")]
    public string CurrentBattleId = "";

    [JsonPropertyName("last")]
    public string PreviousBattleId = "";

    /// <summary>Battles before the previous one, latest first.</summary>
    [JsonPropertyName("older")]
    public List<string> OlderBattleIds = [];

    /// <summary>Latest first.</summary>
    [JsonIgnore]
    public IEnumerable<string> PastBattleIds => PreviousBattleId == "" ? [] : OlderBattleIds.Prepend(PreviousBattleId);

    /// <summary>When the next simulated clan challenges this one.</summary>
    [JsonPropertyName("nextChallenge")]
    public long NextSimulatedChallengeTime;
}

/// <summary>All battles and challenges that have not ended yet.</summary>
[StoredAs("ClanWarsOpen")]
public sealed class OpenClanBattles : ISharedRecord
{
    [JsonPropertyName("wars")]
    public List<string> BattleIds = [];

    [JsonPropertyName("challenges")]
    public List<ClanChallenge> Challenges = [];
}
