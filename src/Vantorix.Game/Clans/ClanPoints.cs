namespace Vantorix.Game;

/// <summary>Points that the player earns for the clan.</summary>
static class ClanPoints
{
    public static void Earn(ClanPointSource source, int points)
    {
        if (OwnClan.Name == "")
        {
            // A clan may have accepted the player without this device knowing, so leave the decision to the server.
            ClanRequests.Send(new ReportClanPointsRequest { Source = source, Points = points }, _ => Count(points));
            return;
        }
        // Count the points once, on the day they were earned, whenever the server receives them.
        Count(points);
        ClanEarnings.ReportPoints(source, points);
    }

    /// <summary>Counts clan points for quests and achievements.</summary>
    public static void Count(int points)
    {
        AchievementManager.ClanPointsEarned += points;
        AchievementManager.Save();
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.HelpClan, points);
    }

    /// <summary>Gives the clan its daily bonus for a member with a high VIP level.</summary>
    public static void GiveVipBonus(int vip)
    {
        if (OwnClan.Name == "")
            ClanRequests.Send(new ClaimVipClanPointsRequest { VipLevel = vip });
        else
            ClanEarnings.ReportVipLevel(vip);
    }
}
