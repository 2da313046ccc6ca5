namespace Vantorix.Game;

/// <summary>Moves a boss about the field.</summary>
[Unbuilt("bosses")]
public partial class BossMove : Component
{
    public virtual void SetMoveSpeedMult(float spdMult) { }
}
