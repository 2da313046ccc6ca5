namespace Vantorix.Game;

// Analytics events whose name depends on what happened, or that are sent several at a time.
public partial class AnalyticsManager
{
    static readonly string[] FirstWins = ["LevelFirstWin_Medium", "LevelFirstWin_Hard", "LevelFirstWin_Crazy"];

    public void CampaignWin(int level)
    {
        Send("Campaign_Win", ("LvCampaignWin", level));
        if (level is >= 4 and <= 10)
            Send("New_Level_Win_" + level);
    }

    public void WinCampaign(int difficulty, int level)
    {
        if (difficulty == 0 && level is 5 or 10 or 15 or 20)
            Send("Campaign_Level_Pass" + level);
    }

    public void LoseCampaign(CampaignDifficulty difficulty, int level, int wave) =>
        Send($"Campaign_{difficulty}_Lose", ("Level", level), ("Wave", wave));

    public void CampaignLose(int level, int waves)
    {
        Send("Campaign_Lose", ("LvCampaignLose", level));
        Send("Level_Lose" + level, ("WaveLose", waves));
        if (level is >= 8 and <= 15)
            Attribution.Track("NEW_Level_Failed" + level);
    }

    /// <summary>
    /// Reports the first win of a level. The number of tries is also stored, to estimate the player's skill.
    /// </summary>
    public void FirstTimeLevelWin(int level, int difficulty, int tries, int lastShip)
    {
        ItemManager.SetFirstWinLevel(level, tries);
        if (difficulty >= 0 && difficulty < FirstWins.Length)
            Send(
                FirstWins[difficulty],
                ("Level", level),
                ("Turn", tries),
                ("GoldSpend", GetTotalGoldSpend()),
                ("CrystalSpend", GetTotalCrystalSpend()),
                ("LastShip", lastShip)
            );
    }

    public void EndGameEvent(bool won, int level) =>
        Send(won ? "WinLevel" : "LoseLevel", (won ? "WinLevel" : "LoseLevel", level));

    public void ShipBuy(int ship)
    {
        Send("Ship_Buy", ("Ship", ship));
        Send("Ship_Unlock" + ship);
    }

    public void ShipBuyNoCash(int ship)
    {
        Send("Ship_BuyNoCash", ("Ship", ship));
        Send("Ship_Unlock" + ship);
    }

    public void VipGet(int level)
    {
        Send("Vip_Get", ("Vip", level));
        Send("Vip_Get" + level);
    }

    public void ATTShow()
    {
        Send("ATTShow");
        Attribution.Track("new_attshow");
    }

    public void CollectEnergy(int amount, CollectEnergy source) =>
        Send("Earn_Energy", ("Where", source), ("Value", amount));

    public void WinPVP(TypePvP kind, int bet) => Send(kind + "_Win", ("Reward", bet));

    public void LosePVP(TypePvP kind, int bet) => Send(kind + "_Lose", ("Reward", bet));

    public void PVPRoomMatchEvent(string name, int firstFilter, int index) =>
        Send(name, ("StartFilter", firstFilter), ("FindQuality", index));

    public void HandleRequestJoinClan(bool accept) => Send(accept ? "AcceptJoinClan" : "RejectJoinClan");
}
