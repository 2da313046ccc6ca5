namespace Vantorix.Game;

/// <summary>Plays a looping sound for as long as its object exists.</summary>
public sealed class LoopingSound : Component
{
    public string SoundName = "";

    protected override void Update() => SoundManager.Instance.SustainLoop(SoundName);
}
