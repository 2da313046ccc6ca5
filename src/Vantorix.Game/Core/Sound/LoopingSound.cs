namespace Vantorix.Game;

/// <summary>Plays a looping sound for as long as its object exists.</summary>
public sealed class LoopingSound : Component
{
    public string clip = "";

    protected override void Update() => SoundManager.Instance.Sustain(clip);
}
