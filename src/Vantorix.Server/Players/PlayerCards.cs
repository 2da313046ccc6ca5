using System.Globalization;

namespace Vantorix.Server;

/// <summary>Public cards of all players, real and simulated.</summary>
public sealed class PlayerCards(
    Store store,
    SimulatedPlayers simulatedPlayers,
    ClanRegistry clans,
    SeasonScores seasons
)
{
    /// <summary>Points for all waves of all endless stages.</summary>
    public const int MaxEndlessPoints = 1_860;

    public const int MaxLevel = CampaignLevels.Count;

    const int MaxNameLength = 30;
    const int MaxStars = 4 * MaxLevel;

    const int MaxCountryLength = 8;

    /// <summary>Far more than any player can reach, and small enough that no sum overflows.</summary>
    const int MaxPower = 100_000_000;

    /// <summary>The same for all other values: levels, and the numbers of ships, skins and so on.</summary>
    const int MaxOtherValue = 100_000;

    /// <summary>Days from 1 January 2018 to 2020. Games send this for scores of unknown age.</summary>
    const int MaxDaysTo2020 = 730;

    // One digit each for the first ten ships, the twelve talent cards and the ten drones.
    const long MaxShipLookDigits = 9_999_999_999;
    const long MaxCardLevelDigits = 999_999_999_999;
    const int MaxOwnedDroneDigits = 1_111_111_111;

    const int ShipCount = 14;

    /// <summary>Number of ships after the first ten. The card has a list of its own for their looks.</summary>
    const int LaterShipCount = 4;
    const int DroneCount = 10;
    const int ExpertItemCount = 24;
    const int TalentCount = 13;

    /// <summary>Name that games send if the player has not chosen one.</summary>
    const string Nameless = "---";

    /// <summary>Limit for the characters that make up one visible letter. Some languages combine several.</summary>
    const int CharsPerLetter = 4;

    /// <summary>
    /// Whether clans are shown on the cards. The cards of simulated players are created at each start, without clans.
    /// </summary>
    bool hasSetClans;

    public PlayerCard? Find(string id)
    {
        if (!hasSetClans)
        {
            clans.SetAllClansOnCards();
            hasSetClans = true;
        }
        seasons.UpdateSimulatedPoints();
        return simulatedPlayers.Find(id)?.Card ?? store.Find<PlayerCard>(id);
    }

    /// <summary>Returns the player's name, or an empty text if he has none.</summary>
    public string GetName(string id) => Find(id)?.Name is { } name and not Nameless ? name : "";

    /// <summary>Stores the card that a game sends for its player, limited to possible values.</summary>
    /// <param name="old">The stored card, if there is one.</param>
    public PlayerCard StoreCard(string id, PlayerCard card, PlayerCard? old)
    {
        card.Id = id;
        card.Name = CleanName(card.Name, MaxNameLength);
        SetClanAndTitle(card, old);
        // The country becomes part of a leaderboard's name. Allow only letters, because other leaderboards have digits
        // or symbols in their names.
        bool isCountryValid = card.CountryCode.Length <= MaxCountryLength && card.CountryCode.All(char.IsAsciiLetter);
        if (!isCountryValid)
            card.CountryCode = "";
        LimitValues(card);
        card.WorldScore = PlayerProfile.CalculateWorldScore(card.CampaignLevel, card.Stars, card.EndlessPoints);
        card.LeaderboardScore = card.WorldScore;
        // These account details are private, and their length is not limited.
        card.AccountSummary = null;
        store.Put(id, card);
        return card;
    }

    /// <summary>Sets what only the server decides.</summary>
    void SetClanAndTitle(PlayerCard card, PlayerCard? old)
    {
        // ClanRegistry keeps the clan on stored cards up to date, so it has to be looked up only for a new one.
        ClanInfo? clan = old == null ? clans.Find(clans.GetPlayer(card.Id).Member.ClanId)?.Info : null;
        card.ClanName = old?.ClanName ?? clan?.Name ?? "";
        card.ClanEmblem = old?.ClanEmblem ?? clan?.Emblem ?? 0;
        card.HasTitle = old is { HasTitle: true };
        card.Title = old?.Title ?? "";
    }

    static void LimitValues(PlayerCard card)
    {
        card.CampaignLevel = Math.Clamp(card.CampaignLevel, 0, MaxLevel);
        card.Stars = Math.Clamp(card.Stars, 0, MaxStars);
        card.EndlessPoints = Math.Clamp(card.EndlessPoints, 0, MaxEndlessPoints);
        card.WinPercent = Math.Clamp(card.WinPercent, 0, 100);
        card.CombatPower = Math.Clamp(card.CombatPower, 0, MaxPower);
        card.BestShipPower = Math.Clamp(card.BestShipPower, 0, MaxPower);
        card.BestShipMaxPower = Math.Clamp(card.BestShipMaxPower, 0, MaxPower);
        card.MatchPoints = Math.Clamp(card.MatchPoints, 0, SeasonScores.MaxPoints);
        card.BestScoreDaysTo2020 = Math.Clamp(card.BestScoreDaysTo2020, -MaxOtherValue, MaxDaysTo2020);
        card.ShipLookDigits = Math.Clamp(card.ShipLookDigits, 0, MaxShipLookDigits);
        card.CardLevelDigits = Math.Clamp(card.CardLevelDigits, 0, MaxCardLevelDigits);
        card.OwnedDroneDigits = Math.Clamp(card.OwnedDroneDigits, 0, MaxOwnedDroneDigits);
        card.BestShipIndex = ClampValue(card.BestShipIndex);
        card.VipLevel = ClampValue(card.VipLevel);
        card.PlayerLevel = ClampValue(card.PlayerLevel);
        card.BossRushLevel = ClampValue(card.BossRushLevel);
        card.LastSeasonTitle = ClampValue(card.LastSeasonTitle);
        card.FavouriteShip = ClampValue(card.FavouriteShip);
        card.FavouriteShipSkin = ClampValue(card.FavouriteShipSkin);
        card.FavouriteWing = ClampValue(card.FavouriteWing);
        card.Avatar = ClampValue(card.Avatar);
        card.Captain = ClampValue(card.Captain);
        card.CaptainLevel = ClampValue(card.CaptainLevel);
        card.FirstCoPilot = ClampValue(card.FirstCoPilot);
        card.SecondCoPilot = ClampValue(card.SecondCoPilot);
        card.EvolveLevels = ClampValues(card.EvolveLevels, ShipCount);
        card.DroneSkins = ClampValues(card.DroneSkins, DroneCount);
        card.ExpertItems = ClampValues(card.ExpertItems, ExpertItemCount);
        card.TalentLevels = ClampValues(card.TalentLevels, TalentCount);
        card.NewShipLooks = ClampValues(card.NewShipLooks, LaterShipCount);
        card.ShipCostumes = ClampValues(card.ShipCostumes, ShipCount);
    }

    /// <summary>
    /// Sets the title on a player's card. An empty text removes it. Returns false if he has no card yet.
    /// </summary>
    public bool SetTitle(string id, string title)
    {
        if (store.Find<PlayerCard>(id) is not { } card)
            return false;
        card.Title = CleanName(title, MaxNameLength);
        card.HasTitle = card.Title != "";
        store.Put(id, card);
        return true;
    }

    /// <summary>Returns a list of exactly this length, with all its values limited.</summary>
    static int[] ClampValues(int[] values, int length)
    {
        Array.Resize(ref values, length);
        return Array.ConvertAll(values, ClampValue);
    }

    /// <summary>Limits a value. Negative numbers stand for none.</summary>
    static int ClampValue(int value) => Math.Clamp(value, -1, MaxOtherValue);

    /// <summary>Cleans the name of a player or clan: one line without tags and hidden characters.</summary>
    /// <param name="maxLetters">In visible letters, as the input fields count them.</param>
    public static string CleanName(string text, int maxLetters) =>
        Cut(CleanText.CleanName(text, CharsPerLetter * maxLetters), maxLetters);

    /// <summary>
    /// Cleans a message between players. Tags are kept, because games show such messages as plain text.
    /// </summary>
    /// <param name="maxLetters">In visible letters, as the input fields count them.</param>
    public static string CleanMessage(string text, int maxLetters) =>
        Cut(CleanText.CleanMessage(text, CharsPerLetter * maxLetters), maxLetters);

    static string Cut(string text, int maxLetters) =>
        Fits(text, maxLetters) ? text : new StringInfo(text).SubstringByTextElements(0, maxLetters);

    /// <summary>Whether the text has no more visible letters than this.</summary>
    public static bool Fits(string text, int maxLetters) =>
        text.Length <= CharsPerLetter * maxLetters && new StringInfo(text).LengthInTextElements <= maxLetters;
}
