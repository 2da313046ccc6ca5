namespace Vantorix.Game;

[Unbuilt("the game server")]
public partial class QuesselRequestBehaviour : TSingleton<QuesselRequestBehaviour>
{
    /// <summary>Reads what the clan's boss is like now, and opens its screen.</summary>
    public void InitClanBoss() { }

    /// <summary>Asks for what the VIP level brings the clan today.</summary>
    public void VipBenefitClan(int vip) { }
}
