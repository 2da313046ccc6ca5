namespace Vantorix.Game;

/// <summary>Breathes, so that the eye finds it.</summary>
public sealed class Pulse : Component
{
    public float grow = 0.025f, seconds = 1.6f;

    protected override void Update()
    {
        float wave = MathF.Sin((float)Time.UnscaledNow / seconds * MathF.Tau);
        Transform.LocalScale = new Vector2(1 + grow * wave);
    }
}
