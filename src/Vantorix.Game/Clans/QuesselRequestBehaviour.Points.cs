namespace Vantorix.Game;

public partial class QuesselRequestBehaviour
{
    /// <summary>Whoever is in no clan hears a "no" that nobody needs to see.</summary>
    public void ContributeClanPoint(ClanPointSupply supply, int point) =>
        AskClan(new ContributeClanPointRequest { supply = supply, point = point }, _ =>
        {
            CountClanPoints(point);
            if (GameObject.FindFirst<ClanHomeManager>() is { } screen)
                screen.UpdateClanPoint();
        });

    /// <summary>For quests and achievements.</summary>
    public static void CountClanPoints(int point)
    {
        AchivermentManager.getClanPoint += point;
        AchivermentManager.UpdateData();
        NewQuestManager.instace.SetDailyQuestProgress(NewQuestManager.HelpClan, point);
    }

    /// <summary>What a high VIP level brings the clan, once a day.</summary>
    public void VipBenefitClan(int vip) => AskClan(new VipDailyBenefitRequest { vip = vip });
}
