namespace Vantorix.Game;

/// <summary>On the root of a boss wave: makes its boss, in one or several copies.</summary>
[Unbuilt("bosses")]
public partial class MGBossVariant : Component
{
    public float maxHP, bulletSpeedMult = 1;
    public int spawnCount = 1;
    public bool grief;

    public void ApplyDifficult() { }
}
