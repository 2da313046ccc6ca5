namespace Vantorix.Game;

/// <summary>
/// The two small progress arcs under the ship: one for the next pulse of an elemental shield, one for the evolved form.
/// </summary>
public partial class Player
{
    /// <summary>Degrees by which each arc moves to its side when both are shown.</summary>
    const float BarTilt = 25;

    public ArcBar? shieldPulse_prog,
        evolveActivateProg;

    /// <summary>Background and fill while waiting, then background and fill while active.</summary>
    public Color[] evolve_prog_colors =
    [
        Color.Hex("#1B2A4A90"),
        Color.Hex("#49C8FF"),
        Color.Hex("#4A1B4A90"),
        Color.Hex("#FF6BE8"),
    ];

    void ShowEvolveBar(bool on) => ShowBar(evolveActivateProg, on);

    internal void HideShieldBar() => ShowBar(shieldPulse_prog, false);

    void ShowBar(ArcBar? bar, bool on)
    {
        if (bar == null || bar.GameObject.ActiveSelf == on)
            return;
        bar.GameObject.SetActive(on);
        RepositionProgBars();
    }

    public void RepositionProgBars()
    {
        if (shieldPulse_prog == null || evolveActivateProg == null)
            return;
        bool both = shieldPulse_prog.GameObject.ActiveSelf && evolveActivateProg.GameObject.ActiveSelf;
        shieldPulse_prog.Transform.LocalRotation = both ? BarTilt : 0;
        evolveActivateProg.Transform.LocalRotation = both ? -BarTilt : 0;
    }

    void SetEvolveProgress(float progress)
    {
        if (evolveActivateProg != null)
            evolveActivateProg.progress = progress;
    }

    void ColourEvolveBar(bool active) =>
        evolveActivateProg?.SetColors(evolve_prog_colors[active ? 2 : 0], evolve_prog_colors[active ? 3 : 1]);
}
