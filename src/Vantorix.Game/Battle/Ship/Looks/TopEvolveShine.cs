namespace Vantorix.Game;

/// <summary>
/// The shining particles around a ship of the highest evolve stage. There is only one such effect.
/// </summary>
public class TopEvolveShine : Component
{
    static TopEvolveShine? instance;

    public ParticleSystem? Particles;

    static ParticleSystem? Shine => instance.Exists() ? instance.Particles : null;

    protected override void Wake() => instance = this;

    public static void Play() => BattleEffects.SetPlaying(Shine, true);

    public static void Stop() => BattleEffects.SetPlaying(Shine, false);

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
