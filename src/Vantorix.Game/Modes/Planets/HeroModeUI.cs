namespace Vantorix.Game;

/// <summary>The clock of a planet's wave.</summary>
public sealed class HeroModeUI : Component
{
    const float Soon = 20, Late = 10, Danger = 5;

    static HeroModeUI? instance;

    public Text waveTimeUI = null!;
    public GameObject dangerPanel = null!;

    public static HeroModeUI? Instance => instance.IsAlive() ? instance : null;

    protected override void Wake()
    {
        instance = this;
        updateWaveTime(0);
    }

    public void updateWaveTime(float time)
    {
        waveTimeUI.Value = time > 0 ? $"{time}" : "";
        waveTimeUI.Color = Color.Hex(time > Soon ? "#00C5EC" : time >= Late ? "#FFD800" : "#FF3030");
        dangerPanel.SetActive(time is > 0 and <= Danger);
    }
}
