namespace Vantorix.Game;

/// <summary>
/// The two small progress arcs under the ship: one for the next pulse of an elemental shield, one for the evolved form.
/// </summary>
public partial class PlayerShip
{
    /// <summary>Degrees by which each arc moves to its side when both are shown.</summary>
    const float BarTiltDegrees = 25;

    public ArcBar? ShieldPulseBar;
    public ArcBar? EvolveBar;

    /// <summary>Background and fill while waiting, then background and fill while active.</summary>
    public Color[] EvolveBarColors =
    [
        Color.FromHex("#1B2A4A90"),
        Color.FromHex("#49C8FF"),
        Color.FromHex("#4A1B4A90"),
        Color.FromHex("#FF6BE8"),
    ];

    void ShowEvolveBar(bool isShown) => ShowBar(EvolveBar, isShown);

    internal void HideShieldBar() => ShowBar(ShieldPulseBar, false);

    void ShowBar(ArcBar? bar, bool isShown)
    {
        if (bar == null || bar.GameObject.IsActiveItself == isShown)
            return;
        bar.GameObject.SetActive(isShown);
        TiltBars();
    }

    public void TiltBars()
    {
        if (ShieldPulseBar == null || EvolveBar == null)
            return;
        bool areBothShown = ShieldPulseBar.GameObject.IsActiveItself && EvolveBar.GameObject.IsActiveItself;
        ShieldPulseBar.Transform.LocalRotation = areBothShown ? BarTiltDegrees : 0;
        EvolveBar.Transform.LocalRotation = areBothShown ? -BarTiltDegrees : 0;
    }

    void SetEvolveProgress(float progress)
    {
        if (EvolveBar != null)
            EvolveBar.Progress = progress;
    }

    void ColourEvolveBar(bool isActive)
    {
        int first = isActive ? 2 : 0;
        EvolveBar?.SetColors(background: EvolveBarColors[first], filled: EvolveBarColors[first + 1]);
    }
}
