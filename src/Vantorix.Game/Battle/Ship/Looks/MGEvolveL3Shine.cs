/*
 * Lets other code control one particle system through static methods, which reach it through the
 * instance that Wake stored last.
 */
namespace Vantorix.Game;

/// <summary>The particle effect around a ship at the highest evolve level.</summary>
public class MGEvolveL3Shine : Component
{
    static MGEvolveL3Shine? instance;

    public ParticleSystem? ps;

    /// <summary>
    /// The static field can outlast its component, hence the check; with null, the colour setters
    /// do nothing.
    /// </summary>
    static ParticleSystem? Shine => instance.IsAlive() ? instance.ps : null;

    protected override void Wake() => instance = this;

    public static void Play() => PlayerController.Play(Shine, true);

    public static void Stop() => PlayerController.Play(Shine, false);

    public static void SetStartColor(Color color)
    {
        if (Shine is { } shine)
            shine.StartColor = color;
    }

    public static void SetStartColorAlpha(float alpha)
    {
        if (Shine is { } shine)
            shine.StartColor = shine.StartColor.WithAlpha(alpha);
    }
}
