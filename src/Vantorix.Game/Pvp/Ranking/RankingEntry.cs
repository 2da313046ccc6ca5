using System.Globalization;

namespace Vantorix.Game;

/// <summary>A player on a match leaderboard.</summary>
/// <param name="Place">From 1; 0 if the player has none.</param>
/// <param name="Score">The value by which this board ranks players.</param>
/// <param name="Points">
/// Season points, which determine the league. Null in the arena, whose board shows hearts instead.
/// </param>
/// <param name="Hearts">Hearts left in the arena; 0 on the other boards.</param>
public sealed record RankingEntry(
    int Place,
    string Id,
    string Name,
    string CountryCode,
    string ClanName,
    int Avatar,
    int PlayerLevel,
    int Score,
    int? Points,
    int Hearts = 0
)
{
    public int VipLevel { get; init; }

    /// <summary>Emblem of the clan; negative if unknown.</summary>
    public int ClanEmblem { get; init; } = -1;

    public static RankingEntry Of(RankingBoard board, MatchPointsScore score, int place) =>
        new(
            place,
            score.PlayerId,
            score.Name,
            score.CountryCode,
            score.ClanName,
            score.Avatar,
            score.PlayerLevel,
            Score: board == RankingBoard.Today ? score.PointsToday : score.Points,
            score.Points
        )
        {
            VipLevel = score.VipLevel,
            ClanEmblem = score.ClanEmblem,
        };

    /// <summary>Returns the player's own entry, with the data of this client.</summary>
    /// <param name="placeText">
    /// The place as the server writes it. Anything but a number means that there is none.
    /// </param>
    public static RankingEntry CreateOwn(RankingBoard board, string placeText)
    {
        int points = ProtectedData.Get(SaveKeys.PvpPoints);
        bool isArena = board == RankingBoard.Arena;
        int ownScore = board switch
        {
            RankingBoard.Today => DailyMatchRewards.PointsToday,
            RankingBoard.Arena => ArenaRun.Wins,
            _ => points,
        };
        bool hasPlace = int.TryParse(placeText, NumberStyles.None, CultureInfo.InvariantCulture, out int place);
        return new(
            hasPlace ? place : 0,
            PlayerSession.PlayerId,
            ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
            PlayerSession.OwnProfile.CountryCode ?? "",
            OwnClan.Name,
            Avatars.ChosenAvatar,
            Inventory.GetProfileLevel(),
            ownScore,
            Points: isArena ? null : points,
            Hearts: isArena ? ArenaRun.Hearts : 0
        )
        {
            VipLevel = ProtectedData.Get(SaveKeys.VipLevel),
            ClanEmblem = OwnClan.Emblem,
        };
    }

    /// <param name="index">Index of the run on the leaderboard.</param>
    public static RankingEntry Of(ArenaRunScore run, int index) =>
        new(
            index + 1,
            run.PlayerId,
            run.Name,
            run.CountryCode,
            run.ClanName,
            run.Avatar,
            run.PlayerLevel,
            Score: run.Wins,
            Points: null,
            run.HeartsLeft
        )
        {
            VipLevel = run.VipLevel,
            ClanEmblem = run.ClanEmblem,
        };
}
