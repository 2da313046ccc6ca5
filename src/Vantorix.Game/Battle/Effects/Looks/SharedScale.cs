namespace Vantorix.Game;

/// <summary>Sets one scale for several objects, so that an animation clip needs only one track for them.</summary>
public class SharedScale : Component
{
    public Transform[] ScaledObjects = [];
    public Vector2 Scale = Vector2.One;

    Vector2 appliedScale = Vector2.One;

    protected override void LateUpdate()
    {
        if (Scale == appliedScale)
            return;
        appliedScale = Scale;
        Array.ForEach(ScaledObjects, target => target.LocalScale = appliedScale);
    }
}
