using System.Globalization;

namespace Vantorix.Game;

// Analytics properties of the player, such as level and wealth.
public partial class AnalyticsManager
{
    static readonly DateTime FirstDay = new(2018, 6, 1);

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Rounds down to one significant digit, at most 10,000, so that players fall into few groups.</summary>
    static long RoundToGroup(long number)
    {
        if (number >= 10_000)
            return 10_000;
        long step = 1;
        while (number >= step * 10)
            step *= 10;
        return Math.Max(0, number / step * step);
    }

    protected override void Start()
    {
        SetLevelProperties();
        SetCrystalProperties();
        SetGoldProperties();
        SetCpProperties();
        SetPieceProperty();
        SetVIPProperties();
        SetUserProperty("Star", Text(RoundToGroup(ItemManager.GetAllCurrentStar())));
        DayLastPlay();
        int tries = MGEncryptedData.GetInt("tryNowUser");
        if (tries != 0)
            SetUserProperty("TryUser", Text(tries));
        SetUserProperty("SkillLevel", ItemManager.GetUserSkillLevel());
        SetInterest("GoldToday", "Gold", ItemManager.GetUserGoldEarnedToday());
        SetInterest("CrystalToday", "Crystal", ItemManager.GetUserCrystalEarnedToday());
        SetInterest("StoneToday", "Stone", ItemManager.GetUserStoneEarnedToday());
        SetCareVideoProperties();
    }

    void SetCareVideoProperties() =>
        SetInterest(
            "videoInterestedProperty",
            "Video",
            WatchVideoSegment.GetStateUserCareVideo(),
            WatchVideoSegment.VeryInterested,
            "BecameVeryIntertested"
        );

    /// <summary>
    /// Sets how much the player cares about something. The first time that it is a lot, an event is sent, too.
    /// </summary>
    void SetInterest(
        string property,
        string topic,
        string segment,
        string highestSegment = "Care 2",
        string? eventName = null
    )
    {
        string sentKey = "FirstSetCare" + topic;
        if (segment == highestSegment && MGEncryptedData.GetInt(sentKey) == 0)
        {
            Send(eventName ?? "BecomeCare" + topic);
            MGEncryptedData.SetInt(sentKey, 1);
        }
        SetUserProperty(property, segment);
    }

    public void SetLevelProperties()
    {
        int level = DecodeData.Get(SaveKeys.LEVEL);
        if (level is >= 0 and <= GameNumbers.MAX_LEVEL)
            SetUserProperty("Level", Text(level));
    }

    public void SetCrystalProperties() =>
        SetUserProperty("Crystal", Text(RoundToGroup(DecodeData.Get(SaveKeys.CRYSTAl))));

    public void SetGoldProperties() =>
        SetUserProperty("Gold", Text(RoundToGroup(DecodeData.Get(SaveKeys.GOLD) / 1000)));

    public void SetCpProperties() => SetUserProperty("CP", Text(ItemManager.GetSavedCombatPower() / 1000));

    public void SetPieceProperty() => SetUserProperty("Piece", Text(DecodeData.Get(SaveKeys.PIECE)));

    public void SetVIPProperties() => SetUserProperty("Vip", Text(DecodeData.Get(SaveKeys.VIP)));

    public void DayLastPlay() =>
        SetUserProperty("DayLastPlay", Text((long)(TrustedTime.Instance.Now - FirstDay).TotalDays));

    public void SetGameStateProperties(int step) => SetUserProperty("GameState", Text(step));

    public void SetLimitPVPUserProperties(int totalMatches) => SetUserProperty("LimitPVPUser", Text(totalMatches));

    public void SetDayTotalPlayProperty(int day) => SetUserProperty("DayTotalPlay", Text(day));

    public void SetListSpaceShipProperties(long ownedShips) => SetUserProperty("SpaceShip", Text(ownedShips));

    public void SetFacebookIdProperties(string id) => SetUserProperty("FacebookId", id);
}
