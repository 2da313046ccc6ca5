/*
 * Displays one racer per row; each call of Show sets the mark, texts and colours again, so a row
 * can be reused for another racer.
 */
namespace Vantorix.Game;

/// <summary>A player in the short list during a race: place, name and wave.</summary>
public sealed class RacerRow : Component
{
    static readonly Color DefeatedColor = Color.FromHex("#8A93B0");

    public Text PlaceText = null!;
    public Text NameText = null!;
    public Text WaveText = null!;
    public GameObject DefeatedMark = null!;
    /// <summary>
    /// Applies to racers who are not defeated; a change is visible only after the next Show.
    /// </summary>
    public Color TextColor = Color.White;

    public void Show(RacerInfo? racer, string place, int wave)
    {
        // Runs before the null check, so that an unused row disappears.
        GameObject.SetActive(racer != null);
        if (racer == null)
            return;
        DefeatedMark.SetActive(racer.IsDefeated);
        PlaceText.Value = place;
        NameText.Value = Text.Escape(racer.Name);
        WaveText.Value = racer.IsDefeated ? "" : $"{wave}";
        Color color = racer.IsDefeated ? DefeatedColor : TextColor;
        PlaceText.Color = color;
        NameText.Color = color;
        WaveText.Color = color;
    }
}
