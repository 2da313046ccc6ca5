namespace Vantorix.Game;

/// <summary>The screen of the daily challenge: all cards, two of which are open each day.</summary>
public sealed class DailyChallengeScreen : Component
{
    public Transform CardList = null!;

    DailyChallengeCardView[] cards = [];

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        cards =
        [
            .. DailyChallenge.All.Select(_ =>
                Templates.Create("UI/DailyChallengeCardView", parent: CardList).Get<DailyChallengeCardView>()!
            ),
        ];
        GameObject.Add<RefreshWhenUncovered>().Refresh = Show;
        Show();
    }

    void Show()
    {
        ChallengeDays.RefillTurns();
        int[] openCards = ChallengeDays.GetOpenCards();
        // Each card moves to the first place and pushes the others back, so today's cards come last here.
        IEnumerable<int> cardNumbers = Enumerable
            .Range(1, cards.Length)
            .OrderBy(openCards.Contains)
            .ThenByDescending(static number => number);
        foreach (int number in cardNumbers)
        {
            DailyChallengeCardView card = cards[number - 1];
            bool isOpen = openCards.Contains(number);
            card.GameObject.SetActive(isOpen || !ChallengeDays.IsForBeginner);
            card.Show(DailyChallenge.All[number - 1], isOpen);
            card.Transform.SetAsFirstSibling();
        }
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        MapModeList.GoBack();
    }
}
