/*
 * Creates the result screen from a template, fills it once from the data of the run, and leads
 * back out of the run. Show is the way in; Fill sets texts, lights and music and starts the
 * panel's entrance with taps blocked. The two click handlers differ only in the tab they pass to
 * Leave, which stores it and loads the exit scene of the current mode.
 */
namespace Vantorix.Game;

/// <summary>Result screen of a run.</summary>
public sealed class UIUniverseXEndgame : Component
{
    /// <param name="isBest">Whether the run got further than any before, or as far in less time.</param>
    public readonly record struct Data(bool isBest, int wave, int time, int xCoin, bool isVictory);

    public GameObject lightWin = null!;
    public GameObject lightLose = null!;
    public GameObject bestObject = null!;
    public Text txtTitle = null!;
    public Text txtChapter = null!;
    public Text txtTime = null!;
    public Text txtWave = null!;
    public Text txtCoins = null!;
    public Transform panel = null!;

    /// <summary>Whether the screen has just appeared, and its buttons still ignore clicks.</summary>
    public bool IsAppearing => panel.GameObject.Get<CanvasGroup>() is { ReactsToTaps: false };

    public static void Show(Data data) => Templates.Create("UniverseX/EndScreen").Get<UIUniverseXEndgame>()!.Fill(data);

    void Fill(Data data)
    {
        lightWin.SetActive(data.isVictory);
        lightLose.SetActive(!data.isVictory);
        txtTitle.Key = data.isVictory ? "popup_victory" : "popup_defeat";
        // Only a defeat changes the title's colours; a victory keeps those of the template.
        if (!data.isVictory)
        {
            txtTitle.Color = Color.Hex("#FF9A9A");
            txtTitle.Outline = Color.Hex("#5A0A18");
        }
        SoundManager.Instance.PlayMusic(data.isVictory ? Sounds.MUSIC_VICTORY2 : Sounds.MUSIC_DEFEAT, false);
        // Chapters are counted from 0 internally, so chapter 0 is shown as 1.
        txtChapter.Value = Localize("unix_chapter", UniverseXManager.Instance.CurrentChapter + 1);
        bestObject.SetActive(data.isBest);
        txtTime.Value = UIUniverseXGameplay.FormatSeconds(data.time);
        txtWave.Value = $"{data.wave}/{LevelPathSO.WaveCount}";
        txtCoins.Value = $"{data.xCoin}";
        panel.TweenScale(1, 0.35f).From(0.6f).Ease(Ease.OutBack).Unscaled();
        // IsAppearing reads the state of this same group, and a panel without a group counts as no
        // longer appearing.
        panel.GameObject.GetOrAdd<CanvasGroup>().IgnoreTapsUntilPause();
    }

    public void ClickHome() => Leave(UIUniverseX.Map);

    public void ClickTalent() => Leave(UIUniverseX.Talent);

    static void Leave(int tab)
    {
        // The tab is kept on the manager, not on this screen, and is set before the scene change
        // begins.
        UniverseXManager.Instance.OpenTab = tab;
        SoundManager.PlayClick();
        WaitScene.LoadScene(GameManager.Instance.Mode.ExitScene);
    }
}
