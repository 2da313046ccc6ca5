namespace Vantorix.Game;

/// <summary>Shows how the gold of a battle is doubled: the number counts up to twice the amount.</summary>
public class GoldDoublingView : SceneSingleton<GoldDoublingView>
{
    const float DoublingSeconds = 1.5f;

    public Text GoldText = null!;
    public GameObject? DoubledEffect;

    int startGold;
    float shownGold;
    float elapsedSeconds;
    bool isCounting;

    protected override void Wake() => SetInstance(this);

    /// <summary>
    /// Shows that <see cref="ResultBonusPanel"/> has granted the gold of the battle a second time, in addition to it.
    /// </summary>
    public void ShowDoubling() => CountToDouble(BattleEarnings.Gold);

    /// <summary>
    /// Shows the doubling to players who own permanently doubled gold. The gold of the battle already includes it, so
    /// the number begins at half.
    /// </summary>
    public void ShowPermanentDoubling() => CountToDouble(BattleEarnings.Gold / 2);

    void CountToDouble(int from)
    {
        startGold = from;
        shownGold = from;
        elapsedSeconds = 0;
        isCounting = true;
        if (DoubledEffect == null)
            return;
        DoubledEffect.SetActive(true);
        DoubledEffect.Transform.LocalScale = Vector2.Zero;
        DoubledEffect.Transform.TweenScale(1, 0.4f).Ease(Ease.OutBack).RunWhilePaused();
    }

    protected override void Update()
    {
        if (!isCounting)
            return;
        elapsedSeconds += Time.UnscaledDelta;
        shownGold += Time.UnscaledDelta * startGold / DoublingSeconds;
        if (elapsedSeconds >= DoublingSeconds)
        {
            shownGold = 2 * startGold;
            isCounting = false;
        }
        GoldText.Value = FormatNumber((int)shownGold);
    }
}
