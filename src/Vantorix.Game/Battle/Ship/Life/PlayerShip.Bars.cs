namespace Vantorix.Game;

/// <summary>
/// The two small arcs under the ship. One fills up until the next pulse of an elemental shield, the other until the
/// next evolve. While the ship is evolved, the second arc shows how much time is left in that form.
/// </summary>
public partial class PlayerShip
{
    /// <summary>Degrees by which each arc moves to its side when both are shown.</summary>
    const float BarTiltDegrees = 25;

    public ArcBar? ShieldPulseBar;
    public ArcBar? EvolveBar;

    /// <summary>
    /// Background and fill of the evolve bar during the wait, then background and fill in the evolved form.
    /// </summary>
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

    /// <summary>Moves the arcs apart while both are shown, because they would cover each other.</summary>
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

    void ColorEvolveBar(bool isActive)
    {
        if (isActive)
            EvolveBar?.SetColors(background: EvolveBarColors[2], filled: EvolveBarColors[3]);
        else
            EvolveBar?.SetColors(background: EvolveBarColors[0], filled: EvolveBarColors[1]);
    }
}
