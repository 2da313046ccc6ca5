namespace Vantorix.Game;

public partial class GameRequests
{
    public void EarnClanPoints(ClanPointSource source, int points)
    {
        if (OwnClan.Name == "")
        {
            // A clan may have accepted the player without this device knowing, so leave the decision to the server.
            SendClanRequest(
                new ReportClanPointsRequest { Source = source, Points = points },
                _ => CountClanPoints(points)
            );
            return;
        }
        // Count the points once, on the day they were earned, whenever the server receives them.
        CountClanPoints(points);
        ClanEarnings.ReportPoints(source, points);
    }

    /// <summary>Counts clan points for quests and achievements.</summary>
    public static void CountClanPoints(int points)
    {
        AchievementManager.ClanPointsEarned += points;
        AchievementManager.Save();
        QuestManager.Instance.AddDailyQuestProgress(QuestManager.HelpClan, points);
    }

    /// <summary>Gives the clan its daily bonus for a member with a high VIP level.</summary>
    public void GiveClanVipBonus(int vip)
    {
        if (OwnClan.Name == "")
            SendClanRequest(new ClaimVipClanPointsRequest { VipLevel = vip });
        else
            ClanEarnings.ReportVipLevel(vip);
    }
}
