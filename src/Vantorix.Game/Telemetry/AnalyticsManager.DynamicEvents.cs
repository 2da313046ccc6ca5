/*
 * Builds event names from levels, ships, difficulties and match sizes, so that single outcomes can
 * be counted without looking at parameters. Many methods send a general event with the number as a
 * parameter and then a second one with the number in its name. Some of the second events are
 * limited to certain levels. Events go out through RecordEvent, and a few campaign losses also go
 * to Attribution.
 */
namespace Vantorix.Game;

// Analytics events whose name depends on what happened, such as "New_Level_Win_4", and reports that consist of several
// events.
public partial class AnalyticsManager
{
    public void ReportCampaignWin(int level)
    {
        RecordEvent("Campaign_Win", ("LvCampaignWin", level));
        if (level is >= 4 and <= 10)
            RecordEvent("New_Level_Win_" + level);
    }

    public void ReportCampaignMilestone(int difficulty, int level)
    {
        // The "or" joins patterns for the level alone, so the difficulty test covers all four
        // levels.
        if (difficulty == Difficulties.Normal && level is 5 or 10 or 15 or 20)
            RecordEvent("Campaign_Level_Pass" + level);
    }

    /// <summary>
    /// The number is cast to an enum whose member name becomes part of the event name. A number
    /// without a member would appear as digits, as in "Campaign_7_Lose".
    /// </summary>
    public void ReportCampaignLossByDifficulty(int difficulty, int level, int wave) =>
        RecordEvent($"Campaign_{(ReportedCampaignDifficulty)difficulty}_Lose", ("Level", level), ("Wave", wave));

    public void ReportCampaignLoss(int level, int waves)
    {
        RecordEvent("Campaign_Lose", ("LvCampaignLose", level));
        RecordEvent("Level_Lose" + level, ("WaveLose", waves));
        // Losing level 12 sends "Campaign_Lose", "Level_Lose12" and the attribution event
        // "NEW_Level_Failed12"; level 16 sends just the first two.
        if (level is >= 8 and <= 15)
            Attribution.Track("NEW_Level_Failed" + level);
    }

    /// <param name="tries">Number of lost battles before the win.</param>
    public void ReportFirstLevelWin(int level, int difficulty, int tries, int lastShip) =>
        RecordEvent(
            "LevelFirstWin_" + (ReportedCampaignDifficulty)difficulty,
            ("Level", level),
            ("Turn", tries),
            ("GoldSpend", SpendingTotals.Gold),
            ("CrystalSpend", SpendingTotals.Crystals),
            ("LastShip", lastShip)
        );

    public void ReportEventLevelResult(bool won, int level)
    {
        string name = won ? "WinLevel" : "LoseLevel";
        // The name serves as both event and parameter key, so winning level 3 sends "WinLevel"
        // with WinLevel = 3.
        RecordEvent(name, (name, level));
    }

    public void ReportShipPurchase(int ship)
    {
        RecordEvent("Ship_Buy", ("Ship", ship));
        RecordEvent("Ship_Unlock" + ship);
    }

    public void ReportShipBoughtWithoutMoney(int ship)
    {
        RecordEvent("Ship_BuyNoCash", ("Ship", ship));
        // Shares its name with the event in ReportShipPurchase, so unlocks add up across both ways
        // of getting a ship. Calling both methods for one ship would count it twice.
        RecordEvent("Ship_Unlock" + ship);
    }

    public void ReportVipLevelGained(int level)
    {
        RecordEvent("Vip_Get", ("Vip", level));
        RecordEvent("Vip_Get" + level);
    }

    public void ReportEnergyEarned(int amount, EnergySource source) =>
        RecordEvent("Earn_Energy", ("Where", source), ("Value", amount));

    public void ReportMatchWin(MatchSize size, int stake) =>
        RecordEvent(StoredNames.Get(size) + "_Win", ("Reward", stake));

    /// <summary>
    /// The stake is sent as "Reward" after a loss too, so the event name alone tells a gain from a
    /// loss.
    /// </summary>
    public void ReportMatchLoss(MatchSize size, int stake) =>
        RecordEvent(StoredNames.Get(size) + "_Lose", ("Reward", stake));

    public void ReportJoinRequestAnswer(bool accept) => RecordEvent(accept ? "AcceptJoinClan" : "RejectJoinClan");
}
