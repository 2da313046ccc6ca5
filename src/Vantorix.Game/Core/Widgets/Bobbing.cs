namespace Vantorix.Game;

/// <summary>Moves the object gently up and down around its initial position.</summary>
public sealed class Bobbing : Component
{
    public float height = 9;
    public float seconds = 1.3f;

    Vector2 home;

    protected override void Start() => home = Transform.LocalPosition;

    protected override void Update() =>
        Transform.LocalPosition =
            home + new Vector2(0, height * (float)Math.Sin(Time.UnscaledNow / seconds * Math.Tau));
}
