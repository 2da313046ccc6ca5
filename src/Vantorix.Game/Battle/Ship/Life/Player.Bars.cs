namespace Vantorix.Game;

/// <summary>
/// The two small progress arcs under the ship: one for the next pulse of an elemental shield, one for the evolved form.
/// </summary>
public partial class Player
{
    /// <summary>Degrees by which each arc moves to its side when both are shown.</summary>
    const float BarTilt = 25;

    public ArcBar? shieldPulse_prog;
    public ArcBar? evolveActivateProg;

    /// <summary>Background and fill while waiting, then background and fill while active.</summary>
    public Color[] evolve_prog_colors =
    [
        Color.Hex("#1B2A4A90"),
        Color.Hex("#49C8FF"),
        Color.Hex("#4A1B4A90"),
        Color.Hex("#FF6BE8"),
    ];

    void ShowEvolveBar(bool isShown) => ShowBar(evolveActivateProg, isShown);

    internal void HideShieldBar() => ShowBar(shieldPulse_prog, false);

    void ShowBar(ArcBar? bar, bool isShown)
    {
        if (bar == null || bar.GameObject.ActiveSelf == isShown)
            return;
        bar.GameObject.SetActive(isShown);
        RepositionProgBars();
    }

    public void RepositionProgBars()
    {
        if (shieldPulse_prog == null || evolveActivateProg == null)
            return;
        bool areBothShown = shieldPulse_prog.GameObject.ActiveSelf && evolveActivateProg.GameObject.ActiveSelf;
        shieldPulse_prog.Transform.LocalRotation = areBothShown ? BarTilt : 0;
        evolveActivateProg.Transform.LocalRotation = areBothShown ? -BarTilt : 0;
    }

    void SetEvolveProgress(float progress)
    {
        if (evolveActivateProg != null)
            evolveActivateProg.progress = progress;
    }

    void ColourEvolveBar(bool isActive) =>
        evolveActivateProg?.SetColors(evolve_prog_colors[isActive ? 2 : 0], evolve_prog_colors[isActive ? 3 : 1]);
}
