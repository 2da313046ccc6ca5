namespace Vantorix.Game;

// The small hop of an enemy that is hit. It does not use a tween, because late in a run, hundreds of enemies are hit
// every second.
public sealed partial class UniverseXImpact
{
    const float HopSeconds = 0.2f;

    Transform? hopping;
    Vector2 ground;
    float hopHeight,
        hopped;

    void Hop(float height)
    {
        if (hopping != null || enemy!.checkTake || Transform.ChildCount == 0)
            return;
        enemy.checkTake = true;
        hopping = Transform.Child(0);
        ground = hopping.LocalPosition;
        hopHeight = height;
        hopped = 0;
    }

    protected override void LateUpdate()
    {
        if (hopping == null)
            return;
        hopped += Time.Delta;
        if (hopped >= HopSeconds)
            EndHop();
        else
            hopping.LocalPosition = ground + new Vector2(0, hopHeight * MathF.Sin(MathF.PI * hopped / HopSeconds));
    }

    void EndHop()
    {
        if (hopping == null)
            return;
        hopping.LocalPosition = ground;
        hopping = null;
        enemy!.checkTake = false;
    }
}
