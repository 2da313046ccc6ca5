/*
 * Shows the gold and crystal totals and animates their changes. Enabling the bar sets the shown
 * numbers to the loaded totals first, so it opens without counting.
 */
using System.Globalization;

namespace Vantorix.Game;

public partial class GoldInapp
{
    public Text? txtGold, txtCrystal;

    /// <summary>The numbers as last shown: they count up to a gain instead of jumping.</summary>
    float shownGold, shownCrystal;

    protected override void Wake() => SetInstance(this);

    protected override void OnEnable()
    {
        Reload();
        (shownGold, shownCrystal) = (gold, crystal);
        ShowTotals();
    }

    /// <summary>Another feature has written the stored total.</summary>
    public static void UpdateUI()
    {
        Reload();
        Refresh();
    }

    void ShowTotals()
    {
        Count(txtGold, shownGold, gold, value => shownGold = value);
        Count(txtCrystal, shownCrystal, crystal, value => shownCrystal = value);
    }

    static void Count(Text? text, float from, int to, Action<float> remember)
    {
        if (!text.IsAlive())
            return;
        // Stops a running count, which would otherwise write to the same text. The new one starts
        // from the last remembered value.
        Tweens.KillAll(text.GameObject);
        Tween.Value(from, to, from == to ? 0 : 0.6f, value =>
        {
            remember(value);
            // A float is exact only up to 16,777,216, so the last step writes the integer itself.
            text.Value = MathF.Round(value).ToString("N0", CultureInfo.InvariantCulture);
        }, text.GameObject).Ease(Ease.OutCubic).Unscaled().OnComplete(() => text.Value = to.ToString("N0", CultureInfo.InvariantCulture));
    }
}
