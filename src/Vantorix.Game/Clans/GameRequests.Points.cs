namespace Vantorix.Game;

public partial class GameRequests
{
    public void ContributeClanPoint(ClanPointSupply supply, int point)
    {
        if (OwnClan.Name == "")
        {
            // A clan may have accepted the player without this device knowing, so leave the decision to the server.
            SendClanRequest(
                new ContributeClanPointRequest { supply = supply, point = point },
                _ => CountClanPoints(point)
            );
            return;
        }
        // Count the points once, on the day they were earned, whenever the server receives them.
        CountClanPoints(point);
        ClanEarnings.Add(supply, point);
    }

    /// <summary>Counts clan points for quests and achievements.</summary>
    public static void CountClanPoints(int point)
    {
        AchievementManager.getClanPoint += point;
        AchievementManager.UpdateData();
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.HelpClan, point);
    }

    /// <summary>Gives the clan its daily bonus for a member with a high VIP level.</summary>
    public void VipBenefitClan(int vip)
    {
        if (OwnClan.Name == "")
            SendClanRequest(new VipDailyBenefitRequest { vip = vip });
        else
            ClanEarnings.AddVip(vip);
    }
}
