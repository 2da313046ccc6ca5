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
    public static int CalculateChange(MatchGain? gain, StakeCurrency currency)
    {
        if (gain == null)
            return 0;
        bool includesGold = !gain.PointsAtStake.ChangesPoints && currency == StakeCurrency.Gold;
        return includesGold ? gain.StakeChange + gain.Gold : gain.StakeChange;
    }

    /// <summary>
    /// Returns the calculation behind a net gain: the whole pot, which players were promised, minus their own stake,
    /// plus the gold reward. Empty without a gain.
    /// </summary>
    public static string FormatCalculation(MatchGain gain, MatchTerms terms)
    {
        if (gain.StakeChange <= 0)
            return "";
        int gold = CalculateChange(gain, terms.Currency) - gain.StakeChange;
        string calculation = $"{FormatNumber(gain.StakeChange + terms.Stake)} − {FormatNumber(terms.Stake)}";
        return gold > 0 ? $"{calculation} + {FormatNumber(gold)}" : calculation;
    }

    protected override void Start()
    {
        if (MatchFlow.Current is not { } match)
            return;
        int change = CalculateChange(match.Gain, match.Terms.Currency);
        Icon.Sprite = Sprite.Load(match.Terms.Currency == StakeCurrency.Gold ? "icons/gold" : "icons/crystal");
        ChangeText.Value = (change < 0 ? "−" : "+") + FormatNumber(Math.Abs(change));
        ChangeText.Color = change < 0 ? LossColor : GainColor;
        CalculationText.Value = FormatCalculation(match.Gain!, match.Terms);
        CalculationText.GameObject.SetActive(CalculationText.Value != "");
    }
}
