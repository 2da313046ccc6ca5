namespace Vantorix.Game;

/// <summary>
/// A step in the list of awards: a number of wins and its prize. Twelve wins are listed three times, once for each
/// number of hearts left.
/// </summary>
public sealed class ArenaAwardRow : Component
{
    static readonly Color PassedColor = Color.FromHex("#7F95C4");
    static readonly Color AheadColor = Color.FromHex("#DCEBFF");
    static readonly Color CurrentColor = Color.FromHex("#FFE08A");
    static readonly Color PassedBackgroundColor = new(0.7f, 0.75f, 0.9f, 0.7f);

    public Image Background = null!;
    public Image[] Hearts = [];
    public Text WinsText = null!;
    public PrizeTag Prize = null!;

    /// <summary>An extra gift while the holiday event runs.</summary>
    public GameObject GiftBoxIcon = null!;

    /// <param name="step">
    /// Number of wins that the award needs, from 0. Steps 12, 13 and 14 need twelve wins with one, two or three hearts
    /// left.
    /// </param>
    /// <param name="wins">Wins of the current run; null if there is none.</param>
    /// <param name="heartsLeft">Hearts left in the current run.</param>
    public void Show(int step, int? wins, int heartsLeft)
    {
        int neededWins = Math.Min(step, ArenaRules.MaxWins);
        bool dependsOnHearts = neededWins == ArenaRules.MaxWins;
        int neededHearts = dependsOnHearts ? step - ArenaRules.MaxWins + 1 : 0;
        bool hasHearts = !dependsOnHearts || neededHearts == Math.Max(1, heartsLeft);
        bool isCurrent = neededWins == wins && hasHearts;
        bool isPassed = neededWins < wins;
        WinsText.Value = FormatNumber(neededWins);
        WinsText.Color = isPassed ? PassedColor : AheadColor;
        if (isCurrent)
            WinsText.Color = CurrentColor;
        Prize.Show(ArenaRun.GetPrize(neededWins, neededHearts));
        GiftBoxIcon.SetActive(neededHearts == ArenaRules.HeartCount && GiftBoxes.IsRunning);
        Background.Sprite = Sprite.Load(isCurrent ? "ui/panel-card-selected" : "ui/panel-card");
        Background.Color = isPassed ? PassedBackgroundColor : Color.White;
        for (int i = 0; i < Hearts.Length; i++)
            Hearts[i].GameObject.SetActive(i < neededHearts);
    }
}
