namespace Vantorix.Game;

/// <summary>Net gain or loss of a match with a stake.</summary>
public sealed class StakeResultPanel : Component
{
    static readonly Color GainColor = Color.FromHex("#8DF2AE");
    static readonly Color LossColor = Color.FromHex("#FF9A9A");

    public Image Icon = null!;
    public Text ChangeText = null!;
    public Text CalculationText = null!;

    /// <summary>
    /// Returns the net change in the stake's currency. It includes the gold reward, unless that has its place
    /// elsewhere: with the points, or for matches played for crystals with the items found.
    /// </summary>
    public static int ChangeOf(MatchGain? gain, StakeCurrency currency)
    {
        if (gain == null)
            return 0;
        bool includesGold = !gain.Worth.ChangesPoints && currency == StakeCurrency.Gold;
        return includesGold ? gain.StakeChange + gain.Gold : gain.StakeChange;
    }

    /// <summary>
    /// Returns the calculation behind a net gain: the whole pot, which players were promised, minus their own stake,
    /// plus the gold reward. Empty without a gain.
    /// </summary>
    public static string CalculationOf(MatchGain gain, MatchTerms terms)
    {
        if (gain.StakeChange <= 0)
            return "";
        int gold = ChangeOf(gain, terms.Currency) - gain.StakeChange;
        string calculation = $"{Number(gain.StakeChange + terms.Stake)} − {Number(terms.Stake)}";
        return gold > 0 ? $"{calculation} + {Number(gold)}" : calculation;
    }

    protected override void Start()
    {
        if (MatchFlow.Current is not { } match)
            return;
        int change = ChangeOf(match.Gain, match.Terms.Currency);
        Icon.Sprite = Sprite.Load(match.Terms.Currency == StakeCurrency.Gold ? "icons/gold" : "icons/crystal");
        ChangeText.Value = (change < 0 ? "−" : "+") + Number(Math.Abs(change));
        ChangeText.Color = change < 0 ? LossColor : GainColor;
        CalculationText.Value = CalculationOf(match.Gain!, match.Terms);
        CalculationText.GameObject.SetActive(CalculationText.Value != "");
    }
}
