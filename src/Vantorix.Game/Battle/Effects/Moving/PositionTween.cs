namespace Vantorix.Game;

/// <summary>Moves its object from one place to another when another component calls for it.</summary>
public class PositionTween : Component
{
    public Vector2 From;
    public Vector2 To;
    public float Duration = 1;

    Tween? tween;

    protected override void OnDisable() => Stop();

    public void PlayForward()
    {
        Stop();
        Transform.LocalPosition = From;
        tween = Transform.TweenLocalPosition(To, Duration).Ease(Ease.Linear);
    }

    public void Stop() => GameUtilities.KillTween(tween);
}
