namespace Vantorix.Game;

public partial class GameRequests
{
    public void ContributeClanPoint(ClanPointSupply supply, int point)
    {
        if (OwnClan.Name == "")
        {
            // Others may have let him in, and only the server knows of it yet.
            AskClan(new ContributeClanPointRequest { supply = supply, point = point }, _ => CountClanPoints(point));
            return;
        }
        // Once, and on the day on which they were earned, whenever the server hears of them.
        CountClanPoints(point);
        ClanEarnings.Add(supply, point);
    }

    /// <summary>For quests and achievements.</summary>
    public static void CountClanPoints(int point)
    {
        AchievementManager.getClanPoint += point;
        AchievementManager.UpdateData();
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.HelpClan, point);
    }

    /// <summary>What a high VIP level brings the clan, once a day.</summary>
    public void VipBenefitClan(int vip)
    {
        if (OwnClan.Name == "")
            AskClan(new VipDailyBenefitRequest { vip = vip });
        else
            ClanEarnings.AddVip(vip);
    }
}
