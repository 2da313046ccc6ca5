namespace Vantorix.Game;

/// <summary>What the purse has gained or lost by a match for a stake; where no points are at stake also the gold that it has brought.</summary>
public sealed class ResultStake : Component
{
    static readonly Color Won = Color.Hex("#8DF2AE"), Lost = Color.Hex("#FF9A9A");

    public Image icon = null!;
    public Text txtChange = null!, txtSum = null!;

    /// <summary>The points have a place for gold of their own. Who has flown for crystals sees it beside what he has found.</summary>
    public static int ChangeOf(MatchGain? gain, BetType currency) => gain == null ? 0 : gain.Stake + (!gain.Worth.MovesPoints && currency == BetType.Gold ? gain.Gold : 0);

    /// <summary>The winner was promised all that lay in the pot, his own stake among it.</summary>
    public static string SumOf(MatchGain gain, MatchTerms terms)
    {
        if (gain.Stake <= 0)
            return "";
        int found = ChangeOf(gain, terms.currency) - gain.Stake;
        return $"{Number(gain.Stake + terms.bet)} − {Number(terms.bet)}" + (found > 0 ? $" + {Number(found)}" : "");
    }

    protected override void Start()
    {
        if (MatchFlow.Current is not { } match)
            return;
        int change = ChangeOf(match.Gain, match.Terms.currency);
        icon.Sprite = Sprite.Load(match.Terms.currency == BetType.Gold ? "icons/gold" : "icons/crystal");
        txtChange.Value = (change < 0 ? "−" : "+") + Number(Math.Abs(change));
        txtChange.Color = change < 0 ? Lost : Won;
        txtSum.Value = SumOf(match.Gain!, match.Terms);
        txtSum.GameObject.SetActive(txtSum.Value != "");
    }
}
