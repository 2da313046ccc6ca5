using System.Numerics;

namespace Vantorix.Game;

/// <summary>The gold of a battle. When it is doubled, the number counts up to twice the amount.</summary>
public class GoldDoublingView : SceneSingleton<GoldDoublingView>
{
    const float DoublingSeconds = 1.5f;

    public Text GoldText = null!;
    public GameObject? DoubledEffect;
    public bool IsEndless;

    float shownGold;
    float elapsedSeconds;
    int startGold;
    bool isCounting;

    protected override void Wake() => SetInstance(this);

    protected override void OnEnable()
    {
        startGold = BattleGold.IsDoubled ? BattleEarnings.Gold / 2 : BattleEarnings.Gold;
        shownGold = startGold;
        if (IsEndless)
            WriteGold();
    }

    public void ShowDoubling() => CountToDouble(BattleEarnings.Gold);

    /// <summary>
    /// Shows the doubling to players who own permanently doubled gold. It is already included in the amount.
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
        if (isCounting)
            ContinueCounting();
    }

    public void ContinueCounting()
    {
        elapsedSeconds += Time.UnscaledDelta;
        shownGold += Time.UnscaledDelta * startGold / DoublingSeconds;
        if (elapsedSeconds >= DoublingSeconds)
        {
            startGold *= 2;
            shownGold = startGold;
            isCounting = false;
        }
        WriteGold();
    }

    void WriteGold() => GoldText.Value = FormatNumber((int)shownGold);
}
