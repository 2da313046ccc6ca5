namespace Vantorix.Game;

public partial class QuesselRequestBehaviour
{
    /// <summary>Whoever is in no clan hears a "no" that nobody needs to see.</summary>
    public void ContributeClanPoint(ClanPointSupply supply, int point) => AskClan(new ContributeClanPointRequest { supply = supply, point = point }, _ =>
    {
        AchivermentManager.getClanPoint += point;
        AchivermentManager.UpdateData();
    });
}
