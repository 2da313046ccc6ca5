namespace Vantorix.Game;

/// <summary>Moves the object gently up and down around its initial position.</summary>
public sealed class Bobbing : Component
{
    public float BobHeight = 9;
    public float SecondsPerCycle = 1.3f;

    Vector2 homePosition;

    protected override void Start() => homePosition = Transform.LocalPosition;

    protected override void Update() =>
        Transform.LocalPosition =
            homePosition + new Vector2(0, BobHeight * (float)Math.Sin(Time.UnscaledNow / SecondsPerCycle * Math.Tau));
}
