namespace Vantorix.Game;

/// <summary>Breathes, so that the eye finds it.</summary>
public sealed class Pulse : Component
{
    public float grow = 0.025f, seconds = 1.6f;

    bool hasBegun;

    /// <summary>What comes again is not as large, for a picture, as it was when it went.</summary>
    protected override void OnEnable()
    {
        if (hasBegun)
            Update();
    }

    protected override void Update()
    {
        hasBegun = true;
        float wave = (float)Math.Sin(Time.UnscaledNow / seconds * Math.Tau);
        Transform.LocalScale = new Vector2(1 + grow * wave);
    }
}
