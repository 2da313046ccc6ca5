namespace Vantorix.Game;

/// <summary>
/// The two small arcs under the ship. One fills up until the next pulse of an elemental shield, the other until the
/// next evolve. While the ship is evolved, the second arc shows how much time is left in that form.
/// </summary>
public sealed class ShipBars
{
    /// <summary>Degrees by which each arc moves to its side when both are shown.</summary>
    const float TiltDegrees = 25;

    static readonly (Color Background, Color Filled) WaitColors = (
        Color.FromHex("#1B2A4A90"),
        Color.FromHex("#49C8FF")
    );
    static readonly (Color Background, Color Filled) EvolvedColors = (
        Color.FromHex("#4A1B4A90"),
        Color.FromHex("#FF6BE8")
    );

    public ArcBar? ShieldPulseBar;
    public ArcBar? EvolveBar;

    internal void ShowShieldPulseBar(bool isShown) => Show(ShieldPulseBar, isShown);

    internal void ShowEvolveBar(bool isShown) => Show(EvolveBar, isShown);

    void Show(ArcBar? bar, bool isShown)
    {
        if (bar == null || bar.GameObject.IsActiveSelf == isShown)
            return;
        bar.GameObject.SetActive(isShown);
        UpdateTilt();
    }

    /// <summary>Moves the arcs apart while both are shown, because they would cover each other.</summary>
    void UpdateTilt()
    {
        if (ShieldPulseBar == null || EvolveBar == null)
            return;
        bool areBothShown = ShieldPulseBar.GameObject.IsActiveSelf && EvolveBar.GameObject.IsActiveSelf;
        ShieldPulseBar.Transform.LocalRotation = areBothShown ? TiltDegrees : 0;
        EvolveBar.Transform.LocalRotation = areBothShown ? -TiltDegrees : 0;
    }

    internal void SetEvolveProgress(float progress)
    {
        if (EvolveBar != null)
            EvolveBar.Progress = progress;
    }

    internal void ColorEvolveBar(bool isEvolved)
    {
        (Color background, Color filled) = isEvolved ? EvolvedColors : WaitColors;
        EvolveBar?.SetColors(background, filled);
    }
}
