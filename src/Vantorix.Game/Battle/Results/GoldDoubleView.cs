using System.Numerics;

namespace Vantorix.Game;

/// <summary>The gold of a battle. When it is doubled, the number counts up to twice the amount.</summary>
public class GoldDoubleView : SceneSingleton<GoldDoubleView>
{
    const float Seconds = 1.5f;

    public Text txtGold = null!;
    public GameObject? effX2Gold;
    public bool isEndless;

    float gold;
    float sec;
    int goldTmp;
    bool run;

    protected override void Wake() => SetInstance(this);

    protected override void OnEnable()
    {
        goldTmp = GameManager.IsGoldDoubled ? GameManager.goldMake / 2 : GameManager.goldMake;
        gold = goldTmp;
        if (isEndless)
            Write();
    }

    public void RunDouble() => Run(GameManager.goldMake);

    /// <summary>
    /// Shows the doubling to players who own permanently doubled gold. It is already included in the amount.
    /// </summary>
    public void AutoRunDouble() => Run(GameManager.goldMake / 2);

    void Run(int from)
    {
        goldTmp = from;
        gold = from;
        sec = 0;
        run = true;
        if (effX2Gold == null)
            return;
        effX2Gold.SetActive(true);
        effX2Gold.Transform.LocalScale = Vector2.Zero;
        effX2Gold.Transform.TweenScale(1, 0.4f).Ease(Ease.OutBack).Unscaled();
    }

    protected override void Update()
    {
        if (run)
            X2Gold();
    }

    public void X2Gold()
    {
        sec += Time.UnscaledDelta;
        gold += Time.UnscaledDelta * goldTmp / Seconds;
        if (sec >= Seconds)
        {
            gold = goldTmp *= 2;
            run = false;
        }
        Write();
    }

    void Write() => txtGold.Value = Number((int)gold);
}
