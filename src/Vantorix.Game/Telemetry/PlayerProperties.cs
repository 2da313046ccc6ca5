using System.Globalization;

namespace Vantorix.Game;

/// <summary>Analytics properties of the player, such as level and wealth.</summary>
public sealed class PlayerProperties(AnalyticsManager analytics)
{
    /// <summary>The day on which the player last played is sent as the number of days since this one.</summary>
    static readonly DateTime FirstDay = new(2018, 6, 1);

    /// <summary>By name.</summary>
    public readonly Dictionary<string, string> Values = [];

    public void Set(string name, string value) => Values[name] = value;

    /// <summary>Sets everything that is known when the game starts.</summary>
    public void SetAll()
    {
        SetLevel();
        SetCrystals();
        SetGold();
        SetCombatPower();
        SetPieces();
        SetVipLevel();
        Set("Star", ToText(RoundToGroup(CampaignRecords.CountAllStars())));
        SetLastPlayDay();
        int tries = SaveData.GetInt("tryNowUser");
        if (tries != 0)
            Set("TryUser", ToText(tries));
        Set("SkillLevel", PlayerSegments.GetSkillForStatistics());
        SetInterest("GoldToday", "Gold", PlayerSegments.GetGoldInterest());
        SetInterest("CrystalToday", "Crystal", PlayerSegments.GetCrystalInterest());
        SetInterest("StoneToday", "Stone", PlayerSegments.GetStoneInterest());
        SetFreeRewardInterest();
    }

    // The name of this event is misspelt, but the server adds up events by name.
    internal void SetFreeRewardInterest() =>
        SetInterest(
            "videoInterestedProperty",
            "Video",
            FreeRewardInterest.GetSegment(),
            FreeRewardInterest.VeryInterested,
            "BecameVeryIntertested"
        );

    /// <summary>
    /// Sets how much the player cares about something. When it reaches <paramref name="highestSegment"/> for the first
    /// time, an event is sent, too. The default is the highest segment of <see cref="PlayerSegments"/>.
    /// </summary>
    /// <param name="eventName">The name of that event, if it does not follow from the topic.</param>
    void SetInterest(
        string property,
        string topic,
        string segment,
        string highestSegment = "Care 2",
        string? eventName = null
    )
    {
        string isReportedKey = "FirstSetCare" + topic;
        if (segment == highestSegment && SaveData.GetInt(isReportedKey) == 0)
        {
            analytics.RecordEvent(eventName ?? "BecomeCare" + topic);
            SaveData.SetInt(isReportedKey, 1);
        }
        Set(property, segment);
    }

    public void SetLevel()
    {
        int level = ProtectedData.Get(SaveKeys.CampaignLevel);
        if (level is >= 0 and <= GameNumbers.CampaignLevelCount)
            Set("Level", ToText(level));
    }

    public void SetCrystals() => Set("Crystal", ToText(RoundToGroup(ProtectedData.Get(SaveKeys.Crystals))));

    public void SetGold() => Set("Gold", ToText(RoundToGroup(ProtectedData.Get(SaveKeys.Gold) / 1000)));

    public void SetCombatPower() => Set("CP", ToText(CombatPowerCalculator.GetSavedPower() / 1000));

    public void SetPieces() => Set("Piece", ToText(ProtectedData.Get(SaveKeys.ShipPieces)));

    public void SetVipLevel() => Set("Vip", ToText(ProtectedData.Get(SaveKeys.VipLevel)));

    public void SetLastPlayDay() => Set("DayLastPlay", ToText((long)(TrustedTime.Instance.Now - FirstDay).TotalDays));

    public void SetTutorialStep(int step) => Set("GameState", ToText(step));

    public void SetMatchCount(int totalMatches) => Set("LimitPVPUser", ToText(totalMatches));

    public void SetPlayedDays(int day) => Set("DayTotalPlay", ToText(day));

    /// <param name="shipLookDigits">A digit for each ship; see <see cref="PlayerProfile.ShipLookDigits"/>.</param>
    public void SetOwnedShips(long shipLookDigits) => Set("SpaceShip", ToText(shipLookDigits));

    public void SetSocialAccount(string id) => Set("FacebookId", id);

    static string ToText(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Returns the number with all digits but the first set to zero, and at most 10,000. Players thereby fall into few
    /// groups.
    /// </summary>
    static long RoundToGroup(long number)
    {
        if (number >= 10_000)
            return 10_000;
        long step = 1;
        while (number >= step * 10)
            step *= 10;
        return Math.Max(0, number / step * step);
    }
}
