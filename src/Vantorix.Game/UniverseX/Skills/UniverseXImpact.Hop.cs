namespace Vantorix.Game;

// The little jump of whoever is hit. Late in a run hundreds a second are hit, so no tween is made for it.
public sealed partial class UniverseXImpact
{
    const float HopSeconds = 0.2f;

    Transform? hopping;
    Vector2 ground;
    float hopHeight, hopped;

    void Hop(float height)
    {
        if (hopping != null || enemy!.checkTake || Transform.ChildCount == 0)
            return;
        enemy.checkTake = true;
        hopping = Transform.Child(0);
        (ground, hopHeight, hopped) = (hopping.LocalPosition, height, 0);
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
