namespace Vantorix.Game;

/// <summary>Adds particle effects to objects that are built in code.</summary>
static class EffectParts
{
    /// <param name="playNow">Whether the particles appear whenever their object is activated.</param>
    public static ParticleSystem AddParticles(GameObject root, string effect, bool playNow, string layer = "Effects")
    {
        ParticleSystem particles = root.Add<ParticleSystem>();
        particles.PlayedEffect = ParticleEffect.Load(effect);
        particles.PlayOnEnable = playNow;
        particles.SortingLayer = layer;
        return particles;
    }
}

/// <summary>Returns its object to the pool once its particles are gone.</summary>
sealed class DespawnWhenFinished : Component
{
    ParticleSystem? particles;

    protected override void Update()
    {
        particles ??= Get<ParticleSystem>();
        if (particles is not { IsEmittingOrVisible: true })
            Pools.Despawn(GameObject);
    }
}

/// <summary>Hides its object once its particles are gone.</summary>
sealed class HideWhenFinished : Component
{
    ParticleSystem? particles;

    protected override void Update()
    {
        particles ??= Get<ParticleSystem>();
        if (particles is not { IsEmittingOrVisible: true })
            GameObject.SetActive(false);
    }
}
