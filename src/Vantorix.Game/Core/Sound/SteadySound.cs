namespace Vantorix.Game;

/// <summary>Its object is heard for as long as it is there.</summary>
public sealed class SteadySound : Component
{
    public string clip = "";

    protected override void Update() => SoundManager.Instance.Sustain(clip);
}
