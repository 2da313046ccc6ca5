/*
 * Describes the player through user properties, which are sent as text. Start sends those that can
 * be read from saved data, and the public setters let other code refresh one value after a change.
 * Tutorial step, match count, played days, owned ships and social account are not set in Start and
 * depend on their callers. Large amounts pass through RoundToGroup first. SetInterest may also
 * send an event, and remembers this in SaveData.
 */
using System.Globalization;

namespace Vantorix.Game;

// Analytics properties of the player, such as level and wealth.
public partial class AnalyticsManager
{
    /// <summary>The day on which the player last played is sent as the number of days since this one.</summary>
    static readonly DateTime FirstDay = new(2018, 6, 1);

    protected override void Start()
    {
        SetLevelProperty();
        SetCrystalProperty();
        SetGoldProperty();
        SetCombatPowerProperty();
        SetPieceProperty();
        SetVipProperty();
        SetUserProperty("Star", NumberText(RoundToGroup(CampaignRecords.CountAllStars())));
        SetLastPlayDayProperty();
        int tries = SaveData.GetInt("tryNowUser");
        // With zero tries the property is not sent at all, instead of being sent as "0".
        if (tries != 0)
            SetUserProperty("TryUser", NumberText(tries));
        SetUserProperty("SkillLevel", PlayerSegments.GetSkillForStatistics());
        SetInterest("GoldToday", "Gold", PlayerSegments.GetGoldInterest());
        SetInterest("CrystalToday", "Crystal", PlayerSegments.GetCrystalInterest());
        SetInterest("StoneToday", "Stone", PlayerSegments.GetStoneInterest());
        SetFreeRewardInterest();
    }

    /// <summary>
    /// Passes its own highest segment and event name, because the defaults "Care 2" and
    /// "BecomeCare" plus the topic do not apply to videos.
    /// </summary>
    void SetFreeRewardInterest() =>
        SetInterest(
            "videoInterestedProperty",
            "Video",
            FreeRewardInterest.GetSegment(),
            FreeRewardInterest.VeryInterested,
            "BecameVeryIntertested"
        );

    /// <summary>
    /// Sets how much the player cares about something. When it reaches <paramref name="highestSegment"/> for the first
    /// time, an event is sent, too.
    /// </summary>
    void SetInterest(
        string property,
        string topic,
        string segment,
        string highestSegment = "Care 2",
        string? eventName = null
    )
    {
        // The flag depends on the topic, not on the property. Changing the topic "Gold" would give
        // a new flag and let the event be sent again.
        string isReportedKey = "FirstSetCare" + topic;
        if (segment == highestSegment && SaveData.GetInt(isReportedKey) == 0)
        {
            RecordEvent(eventName ?? "BecomeCare" + topic);
            // Set after the event is recorded, so later calls skip the event but still update the
            // property below.
            SaveData.SetInt(isReportedKey, 1);
        }
        SetUserProperty(property, segment);
    }

    public void SetLevelProperty()
    {
        int level = ProtectedData.Get(SaveKeys.CampaignLevel);
        // A level outside the range sends nothing, so the property keeps its earlier value.
        if (level is >= 0 and <= GameNumbers.CampaignLevelCount)
            SetUserProperty("Level", NumberText(level));
    }

    public void SetCrystalProperty() =>
        SetUserProperty("Crystal", NumberText(RoundToGroup(ProtectedData.Get(SaveKeys.Crystals))));

    /// <summary>
    /// Whole thousands are taken before grouping: 25,700 gold gives 25 and then 20, and 999 gives
    /// 0. The top group therefore starts at ten million gold.
    /// </summary>
    public void SetGoldProperty() =>
        SetUserProperty("Gold", NumberText(RoundToGroup(ProtectedData.Get(SaveKeys.Gold) / 1000)));

    public void SetCombatPowerProperty() =>
        SetUserProperty("CP", NumberText(CombatPowerCalculator.GetSavedPower() / 1000));

    public void SetPieceProperty() => SetUserProperty("Piece", NumberText(ProtectedData.Get(SaveKeys.ShipPieces)));

    public void SetVipProperty() => SetUserProperty("Vip", NumberText(ProtectedData.Get(SaveKeys.VipLevel)));

    /// <summary>
    /// The cast drops the part of a day, so 10.5 days after FirstDay gives 10.
    /// </summary>
    public void SetLastPlayDayProperty() =>
        SetUserProperty("DayLastPlay", NumberText((long)(TrustedTime.Instance.Now - FirstDay).TotalDays));

    public void SetTutorialStepProperty(int step) => SetUserProperty("GameState", NumberText(step));

    public void SetMatchCountProperty(int totalMatches) => SetUserProperty("LimitPVPUser", NumberText(totalMatches));

    public void SetPlayedDaysProperty(int day) => SetUserProperty("DayTotalPlay", NumberText(day));

    public void SetOwnedShipsProperty(long ownedShips) => SetUserProperty("SpaceShip", NumberText(ownedShips));

    public void SetSocialAccountProperty(string id) => SetUserProperty("FacebookId", id);

    /// <summary>
    /// The invariant culture keeps the text independent of the device's language settings.
    /// </summary>
    static string NumberText(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Returns the number with all digits but the first set to zero, and at most 10,000. Players thereby fall into few
    /// groups.
    /// </summary>
    static long RoundToGroup(long number)
    {
        // This early return also keeps the loop short: the step never exceeds 1,000, so
        // multiplying it cannot overflow.
        if (number >= 10_000)
            return 10_000;
        long step = 1;
        while (number >= step * 10)
            step *= 10;
        // Integer division drops the lower digits: 3,471 has step 1,000 and gives 3,000. Negative
        // numbers keep step 1 and are raised to 0.
        return Math.Max(0, number / step * step);
    }
}
