namespace Vantorix.Game;

/// <summary>The scene of the daily challenge: five cards, of which the day opens two.</summary>
public sealed class DailyChallengeManager : Component
{
    public UiTypeDailyChallenge[] listChallenge = [];

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        ChallengeDays.Refill();
        int[] open = ChallengeDays.OpenPlaces();
        for (int i = listChallenge.Length - 1; i >= 0; i--)
        {
            UiTypeDailyChallenge card = listChallenge[i];
            bool isOpen = open.Contains(i + 1);
            card.GameObject.SetActive(isOpen || !ChallengeDays.IsForBeginner);
            card.Show(DailyChallenge.All[i], isOpen);
            if (isOpen)
                card.Transform.SetAsFirstSibling();
        }
    }

    public void ClickHome()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        WaitScene.LoadScene("Home");
    }
}
