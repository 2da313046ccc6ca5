namespace Vantorix.Game;

/// <summary>
/// Clears particles and trails when disabled, so that no trail is drawn from the old position to the next.
/// </summary>
public class EffectClearer : Component
{
    public ParticleSystem[] ParticleEffects = [];
    public TrailRenderer[] Trails = [];

    protected override void OnDisable() => Clear();

    public void Clear()
    {
        Array.ForEach(ParticleEffects, static effect => effect.Clear());
        Array.ForEach(Trails, static trail => trail.Clear());
    }
}
