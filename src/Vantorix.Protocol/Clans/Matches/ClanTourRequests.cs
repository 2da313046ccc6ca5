using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// In a clan tour, members of all clans are matched with each other for an hour. Every win counts for the player and
/// for his clan.
/// </summary>
public static class ClanTourRules
{
    /// <summary>Stake of a match in gold.</summary>
    public const int StakeGold = 2000;

    /// <summary>Gold by place. The prize of a clan goes to every member who has won a match for it.</summary>
    static readonly Dictionary<ClanTourBoard, int[]> GoldByPlace = new()
    {
        [ClanTourBoard.TopClan] = [3000, 2000, 1000],
        [ClanTourBoard.TopPlayer] = [3000, 2000, 1500, 1000, 1000, 500, 500, 500, 500, 500],
        [ClanTourBoard.TopWinStreak] = [2000, 1500, 1000],
    };

    public static IReadOnlyList<int> GetPrizes(ClanTourBoard board) => GoldByPlace[board];

    /// <param name="place">Place on the leaderboard, from 1.</param>
    public static int GetPrize(ClanTourBoard board, int place) =>
        place > 0 && place <= GoldByPlace[board].Length ? GoldByPlace[board][place - 1] : 0;
}

/// <summary>The leaderboards of a tour on which prizes can be won.</summary>
public enum ClanTourBoard
{
    TopClan = 1,
    TopPlayer = 2,
    TopWinStreak = 3,
}

/// <summary>Reads the times of the clan tour, and the stake of its matches.</summary>
public sealed class ReadClanTourTimesRequest()
    : ClanRequest<ReadClanTourTimesResponse>(ClanRequestType.ReadClanTourTimes),
        IHasAccountSummary
{
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }
}

public sealed class ReadClanTourTimesResponse : ClanBaseResponse
{
    [JsonPropertyName("enable")]
    public bool IsEnabled { get; set; }

    [JsonPropertyName("ontime")]
    public bool IsRunning { get; set; }

    /// <summary>End of this tour, in milliseconds since 1970.</summary>
    [JsonPropertyName("tillEndMs")]
    public long EndTime { get; set; }

    /// <summary>Start of the next tour, in milliseconds since 1970.</summary>
    [JsonPropertyName("tillNextMs")]
    public long NextStartTime { get; set; }

    [JsonPropertyName("goldCost")]
    public int StakeGold { get; set; }
}

/// <summary>A clan on the leaderboards of a tour.</summary>
public sealed class ClanTourClanScore
{
    [JsonPropertyName("clanId")]
    public int ClanId { get; set; }

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("avatar")]
    public int Emblem { get; set; }

    [JsonPropertyName("winCount")]
    public int WinCount { get; set; }
}

/// <summary>A player on the leaderboards of a tour, and the clan for which he has won.</summary>
public sealed class ClanTourPlayerScore
{
    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("clanId")]
    public int ClanId { get; set; }

    [JsonPropertyName("clanName")]
    public string ClanName { get; set; } = "";

    [JsonPropertyName("clanAvatar")]
    public int ClanEmblem { get; set; }

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }

    [JsonPropertyName("winCount")]
    public int WinCount { get; set; }

    /// <summary>Number of matches won in a row, up to now.</summary>
    [JsonPropertyName("winStreak")]
    public int WinStreak { get; set; }

    /// <summary>Longest streak of this tour.</summary>
    [JsonPropertyName("maxWinStreak")]
    public int MaxWinStreak { get; set; }
}

/// <summary>Reads the leaderboards of the running tour, or of the last one until the next begins.</summary>
public sealed class ReadClanTourLeaderboardsRequest()
    : ClanRequest<ReadClanTourLeaderboardsResponse>(ClanRequestType.ReadClanTourLeaderboards),
        IHasAccountSummary
{
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }
}

public sealed class ReadClanTourLeaderboardsResponse : ClanBaseResponse
{
    [JsonPropertyName("topClan")]
    public List<ClanTourClanScore> TopClans { get; set; } = [];

    /// <summary>The best players of the sender's own clan.</summary>
    [JsonPropertyName("topMember")]
    public List<ClanTourPlayerScore> TopMembers { get; set; } = [];

    /// <summary>The best players of all clans.</summary>
    [JsonPropertyName("topUser")]
    public List<ClanTourPlayerScore> TopPlayers { get; set; } = [];

    /// <summary>The players with the longest streaks of wins.</summary>
    [JsonPropertyName("topWinStreak")]
    public List<ClanTourPlayerScore> TopWinStreaks { get; set; } = [];

    [JsonPropertyName("myClan")]
    public ClanTourClanScore OwnClan { get; set; } = new();

    [JsonPropertyName("mine")]
    public ClanTourPlayerScore OwnScore { get; set; } = new();
}

/// <summary>A player's prize for his place on one of the leaderboards, or for that of his clan.</summary>
public sealed class ClanTourPrize
{
    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("rank")]
    public int Place { get; set; }

    /// <summary>The player's wins, or the length of his longest streak.</summary>
    [JsonPropertyName("point")]
    public int Points { get; set; }

    [JsonPropertyName("gold")]
    public int Gold { get; set; }

    [JsonPropertyName("prizeType")]
    public ClanTourBoard Board { get; set; }

    /// <summary>Start of the tour, the same for all its prizes.</summary>
    [JsonPropertyName("time")]
    public long TourStartTime { get; set; }
}

/// <summary>Reads the player's prizes of the last tour.</summary>
public sealed class ReadClanTourPrizesRequest()
    : ClanRequest<ReadClanTourPrizesResponse>(ClanRequestType.ReadClanTourPrizes);

public sealed class ReadClanTourPrizesResponse : ClanBaseResponse
{
    /// <summary>Whether the last matches are still being played, so that the results are not final.</summary>
    [JsonPropertyName("isCounting")]
    public bool IsResultPending { get; set; }

    [JsonPropertyName("userRecs")]
    public List<ClanTourPrize> Prizes { get; set; } = [];
}
