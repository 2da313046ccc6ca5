using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Simulates the start of a match, for new players whose very first battle is one: search, opponent and countdown. No
/// server is involved.
/// </summary>
public sealed class PVPTutorial : Component
{
    const float Search = 4;
    const float Meeting = 2;
    const float CountSeconds = 1;

    public GameObject loading = null!;
    public GameObject txtName = null!;
    public GameObject level = null!;

    /// <summary>The countdown from three to one, and last the image that is shown before it.</summary>
    public GameObject[] number = [];

    protected override void Start() => StartRoutine(Play());

    static void Sound(string name) => SoundManager.Instance.PlaySoundUI(name);

    IEnumerator Play()
    {
        Sound(GAMESTATE.SOUND_SPIN);
        yield return Wait.Seconds(Search);
        Sound(GAMESTATE.SOUND_OPENFORM);
        loading.SetActive(false);
        foreach (GameObject shown in (GameObject[])[txtName, level, number[3]])
            shown.SetActive(true);
        yield return Wait.Seconds(Meeting);
        GameObject last = number[3];
        for (int i = 0; i < 3; i++)
        {
            Sound(GAMESTATE.SOUND_CLICK);
            last.SetActive(false);
            last = number[i];
            last.SetActive(true);
            yield return Wait.Seconds(CountSeconds);
        }
        Sound(GAMESTATE.SOUND_DAILY_START);
        last.SetActive(false);
        yield return Wait.Seconds(CountSeconds);
        WaitScene.LoadScene("Level");
    }
}
