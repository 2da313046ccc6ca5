/*
 * Fills one line of the race list from what the caller passes to Show, and keeps no racer between
 * calls.
 */
namespace Vantorix.Game;

/// <summary>A player in the short list during a race: place, name and wave.</summary>
public sealed class RacerLine : Component
{
    static readonly Color FallenColour = Color.Hex("#8A93B0");

    public Text txtPlace = null!;
    public Text txtName = null!;
    public Text txtWave = null!;
    public GameObject mark = null!;
    public Color colour = Color.White;

    public void Show(PvPSurvivalUser? racer, string place, int wave)
    {
        // A null racer hides the whole line, and its old texts stay until the next racer is shown.
        GameObject.SetActive(racer != null);
        if (racer == null)
            return;
        mark.SetActive(racer.dead);
        txtPlace.Value = place;
        txtName.Value = Text.Escape(racer.name);
        // A dead racer's wave is left blank, whatever wave was passed.
        txtWave.Value = racer.dead ? "" : $"{wave}";
        txtPlace.Color = txtName.Color = txtWave.Color = racer.dead ? FallenColour : colour;
    }
}
