namespace Vantorix.Game;

[Unbuilt("online survival")]
public partial class SurvivalItemController : Component
{
    /// <summary>When not 0, it replaces the talent's bonus points on damage.</summary>
    public static int applyDamageCard;

    /// <summary>The card that slows enemies.</summary>
    public static int applySlowEnemyCard;
}
