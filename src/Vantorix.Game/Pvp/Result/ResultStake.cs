namespace Vantorix.Game;

/// <summary>Net gain or loss of a match with a stake.</summary>
public sealed class ResultStake : Component
{
    static readonly Color Won = Color.Hex("#8DF2AE");
    static readonly Color Lost = Color.Hex("#FF9A9A");

    public Image icon = null!;
    public Text txtChange = null!;
    public Text txtSum = null!;

    /// <summary>
    /// Returns the net change in the stake's currency. It includes the gold reward, unless that has its place
    /// elsewhere: with the points, or for matches played for crystals with the items found.
    /// </summary>
    public static int ChangeOf(MatchGain? gain, BetType currency)
    {
        if (gain == null)
            return 0;
        bool includesGold = !gain.Worth.MovesPoints && currency == BetType.Gold;
        return includesGold ? gain.Stake + gain.Gold : gain.Stake;
    }

    /// <summary>
    /// Returns the calculation behind a net gain: the whole pot, which players were promised, minus their own stake,
    /// plus the gold reward. Empty without a gain.
    /// </summary>
    public static string CalculationOf(MatchGain gain, MatchTerms terms)
    {
        if (gain.Stake <= 0)
            return "";
        int gold = ChangeOf(gain, terms.currency) - gain.Stake;
        string calculation = $"{Number(gain.Stake + terms.bet)} − {Number(terms.bet)}";
        return gold > 0 ? $"{calculation} + {Number(gold)}" : calculation;
    }

    protected override void Start()
    {
        if (MatchFlow.Current is not { } match)
            return;
        int change = ChangeOf(match.Gain, match.Terms.currency);
        icon.Sprite = Sprite.Load(match.Terms.currency == BetType.Gold ? "icons/gold" : "icons/crystal");
        txtChange.Value = (change < 0 ? "−" : "+") + Number(Math.Abs(change));
        txtChange.Color = change < 0 ? Lost : Won;
        txtSum.Value = CalculationOf(match.Gain!, match.Terms);
        txtSum.GameObject.SetActive(txtSum.Value != "");
    }
}
