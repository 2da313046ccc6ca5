namespace Vantorix.Game;

/// <summary>
/// Plays particle effects while it is active. When it is deactivated, the remaining particles fade by themselves.
/// </summary>
public class ParticlesWhileActive : Component
{
    public ParticleSystem[] ParticleEffects = [];

    protected override void OnEnable() => Array.ForEach(ParticleEffects, static effect => effect.Play());

    protected override void OnDisable()
    {
        foreach (ParticleSystem effect in ParticleEffects.Where(Alive.Exists))
            effect.Stop();
    }
}
