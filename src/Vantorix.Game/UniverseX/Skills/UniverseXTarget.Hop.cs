namespace Vantorix.Game;

// The small hop of an enemy that is hit. It does not use a tween, because late in a run, hundreds of enemies are hit
// every second.
public sealed partial class UniverseXTarget
{
    const float HopSeconds = 0.2f;

    Transform? hoppingPart;
    Vector2 hopStart;
    float hopHeight;
    float hopSeconds;

    void Hop(float height)
    {
        // The hit may have killed the enemy, whose object is then already waiting for its next use.
        if (!IsActiveAndEnabled || hoppingPart != null || enemy!.Hits.IsFlinching || Transform.ChildCount == 0)
            return;
        enemy.Hits.IsFlinching = true;
        hoppingPart = Transform.GetChild(0);
        hopStart = hoppingPart.LocalPosition;
        hopHeight = height;
        hopSeconds = 0;
    }

    protected override void LateUpdate()
    {
        if (hoppingPart == null)
            return;
        hopSeconds += Time.Delta;
        if (hopSeconds >= HopSeconds)
            EndHop();
        else
            hoppingPart.LocalPosition =
                hopStart + new Vector2(0, hopHeight * MathF.Sin(MathF.PI * hopSeconds / HopSeconds));
    }

    void EndHop()
    {
        if (hoppingPart == null)
            return;
        hoppingPart.LocalPosition = hopStart;
        hoppingPart = null;
        enemy!.Hits.IsFlinching = false;
    }
}
