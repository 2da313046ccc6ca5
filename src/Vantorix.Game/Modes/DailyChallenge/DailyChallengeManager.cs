namespace Vantorix.Game;

/// <summary>The screen of the daily challenge: five cards, two of which are open each day.</summary>
public sealed class DailyChallengeManager : Component
{
    public UiTypeDailyChallenge[] listChallenge = [];

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        GameObject.Add<RefreshWhenUncovered>().Look = Show;
        Show();
    }

    void Show()
    {
        ChallengeDays.RefillTurns();
        int[] open = ChallengeDays.OpenCards();
        // Each card moves to the front, so today's cards are handled last.
        IEnumerable<int> places = Enumerable
            .Range(1, listChallenge.Length)
            .OrderBy(open.Contains)
            .ThenByDescending(static place => place);
        foreach (int place in places)
        {
            UiTypeDailyChallenge card = listChallenge[place - 1];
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
