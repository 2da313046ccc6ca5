using System.Collections;

namespace Vantorix.Game;

/// <summary>Swallows what comes too near, for three seconds.</summary>
public class BlackHole : Component
{
    const float waitHide = 3;

    public Transform? trap;

    protected override void OnEnable()
    {
        if (trap != null)
            trap.LocalScale = new Vector2(Transform.Position.X > 0 ? -1 : 1, 1);
        StartRoutine(WaitHide());
    }

    IEnumerator WaitHide()
    {
        yield return Wait.Seconds(waitHide);
        PoolUtils.Despawn(Transform);
    }
}
