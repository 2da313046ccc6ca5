namespace Vantorix.Game;

/// <summary>A rock that can be shot to pieces.</summary>
public partial class Stone : Component
{
    public float hp;

    [Unbuilt("rocks")]
    public void SetInfo(int type, int hp, float speed, bool isDrop, int percentDrop, int point, bool isIron, bool isExplose) { }

    [Unbuilt("rocks")]
    public void TakeDamageByLaser(float dmg, DamageType dmgType) { }
}
