using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Simulates the start of a match, for new players whose very first battle is one: search, opponent and countdown. No
/// server is involved.
/// </summary>
public sealed class FirstMatchIntro : Component
{
    const float SearchSeconds = 4;
    const float OpponentSeconds = 2;
    const float CountSeconds = 1;
    const int CountdownNumbers = 3;

    public GameObject SearchIndicator = null!;
    public GameObject OpponentName = null!;
    public GameObject OpponentLevel = null!;

    /// <summary>
    /// The numbers 3, 2 and 1. The last image is not a number: it is shown before them, together with the opponent.
    /// </summary>
    public GameObject[] CountdownImages = [];

    protected override void Start() => StartRoutine(Play());

    static void PlaySound(string name) => SoundManager.Instance.PlayInterfaceSound(name);

    IEnumerator Play()
    {
        PlaySound(Sounds.Spin);
        yield return Wait.Seconds(SearchSeconds);
        PlaySound(Sounds.PanelOpen);
        SearchIndicator.SetActive(false);
        OpponentName.SetActive(true);
        OpponentLevel.SetActive(true);
        GameObject visible = CountdownImages[CountdownNumbers];
        visible.SetActive(true);
        yield return Wait.Seconds(OpponentSeconds);
        for (int i = 0; i < CountdownNumbers; i++)
        {
            PlaySound(Sounds.Click);
            visible.SetActive(false);
            visible = CountdownImages[i];
            visible.SetActive(true);
            yield return Wait.Seconds(CountSeconds);
        }
        PlaySound(Sounds.RewardPopup);
        visible.SetActive(false);
        yield return Wait.Seconds(CountSeconds);
        LoadingOverlay.LoadScene("Campaign");
    }
}
