using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Simulates the start of a match, for new players whose very first battle is one: search, opponent and countdown. No
/// server is involved.
/// </summary>
public sealed class PVPTutorial : Component
{
    const float Search = 4;
    const float OpponentSeconds = 2;
    const float CountSeconds = 1;
    const int CountdownNumbers = 3;

    public GameObject loading = null!;
    public GameObject txtName = null!;
    public GameObject level = null!;

    /// <summary>The numbers of the countdown from three to one, and then the image that is shown before them.</summary>
    public GameObject[] number = [];

    protected override void Start() => StartRoutine(Play());

    static void Sound(string name) => SoundManager.Instance.PlaySoundUI(name);

    IEnumerator Play()
    {
        Sound(Sounds.SOUND_SPIN);
        yield return Wait.Seconds(Search);
        Sound(Sounds.SOUND_OPENFORM);
        loading.SetActive(false);
        txtName.SetActive(true);
        level.SetActive(true);
        GameObject visible = number[CountdownNumbers];
        visible.SetActive(true);
        yield return Wait.Seconds(OpponentSeconds);
        for (int i = 0; i < CountdownNumbers; i++)
        {
            Sound(Sounds.SOUND_CLICK);
            visible.SetActive(false);
            visible = number[i];
            visible.SetActive(true);
            yield return Wait.Seconds(CountSeconds);
        }
        Sound(Sounds.SOUND_DAILY_START);
        visible.SetActive(false);
        yield return Wait.Seconds(CountSeconds);
        WaitScene.LoadScene("Level");
    }
}
