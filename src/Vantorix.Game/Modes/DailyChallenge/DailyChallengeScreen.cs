namespace Vantorix.Game;

/// <summary>The screen of the daily challenge: five cards, two of which are open each day.</summary>
public sealed class DailyChallengeScreen : Component
{
    public DailyChallengeCard[] Cards = [];

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        GameObject.Add<RefreshWhenUncovered>().Refresh = Show;
        Show();
    }

    void Show()
    {
        ChallengeDays.RefillTurns();
        int[] open = ChallengeDays.OpenCards();
        // Each card moves to the front, so today's cards are handled last.
        IEnumerable<int> places = Enumerable
            .Range(1, Cards.Length)
            .OrderBy(open.Contains)
            .ThenByDescending(static place => place);
        foreach (int place in places)
        {
            DailyChallengeCard card = Cards[place - 1];
            bool isOpen = open.Contains(place);
            card.GameObject.SetActive(isOpen || !ChallengeDays.IsForBeginner);
            card.Show(DailyChallenge.All[place - 1], isOpen);
            card.Transform.SetAsFirstSibling();
        }
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        MapModes.GoBack();
    }
}
