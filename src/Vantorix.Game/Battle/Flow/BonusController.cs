namespace Vantorix.Game;

/// <summary>A pickup that falls through the field.</summary>
[Unbuilt("pickups")]
public partial class BonusController : Component
{
    /// <summary>0 to 9 are the ships 1 to 10, 10 a power-up, 11 super mode.</summary>
    public void SetType(int typeBonus, bool isTrailShip, int forcedSkin) { }
}
