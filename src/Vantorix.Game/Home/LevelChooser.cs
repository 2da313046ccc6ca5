/*
 * Fills a scrolling list with the campaign levels and starts the battle of the one that is
 * pressed. LevelChooser reads the progress once in Start, tells each button its level and the
 * highest open one, and scrolls there. LevelButton.Show draws that state, and Play hands level and
 * difficulty over in static fields of GameManager before it loads the scene.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Leads to every campaign level that is open.</summary>
[Unbuilt("the campaign map: a plain list stands in its place")]
public sealed class LevelChooser : Component
{
    public GameObject[] levels = [];
    public ScrollRect scroll = null!;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        int open = Math.Clamp(DecodeData.Get(GAMESTATE.LEVEL, 1), 1, SyncDataUtil.MAX_LEVEL);
        for (int i = 0; i < levels.Length; i++)
            levels[i].Get<LevelButton>()!.Show(i + 1, open);
        // Four levels make a row, and two rows stay visible above the open one. With 100 levels
        // and level 50 open, row is 12 - 2 = 10 of 25, and the position 1 - 10 / 19, about 0.47,
        // where 1 is the top.
        int rows = levels.Length / 4, row = Math.Max(0, (open - 1) / 4 - 2);
        scroll.Normalized = new Vector2(0, 1 - (float)row / (rows - 6));
    }

    public void ClickHome()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        WaitScene.LoadScene("Home");
    }
}

/// <summary>One level of the list. A level is played at the first difficulty that has not been passed.</summary>
public sealed class LevelButton : Component
{
    public Image disc = null!;
    public Text number = null!;
    public GameObject locked = null!;
    public GameObject[] stars = [];
    public Button button = null!;

    public void Show(int level, int open)
    {
        bool isOpen = level <= open;
        // Stores a 0 for the next level if it has no entry yet; an existing count stays as it is.
        if (level == open)
            DecodeData.Set("PassCampaignDC" + level, DecodeData.Get("PassCampaignDC" + level, 0));
        int passed = isOpen ? DecodeData.Get("PassCampaignDC" + level, 0) : 0;
        // The order decides: level 8 shows the boss picture only once it is neither locked nor
        // next.
        disc.Sprite = Sprite.Load(!isOpen ? "ui/level-locked" : level == open ? "ui/level-next" : level % 4 == 0 ? "ui/level-boss" : "ui/level-open");
        number.Value = isOpen ? level.ToString(CultureInfo.InvariantCulture) : "";
        locked.SetActive(!isOpen);
        for (int i = 0; i < stars.Length; i++)
            stars[i].SetActive(i < passed);
        button.Interactable = isOpen;
        button.OnClick.Set(() => Play(level, passed));
    }

    static void Play(int level, int passed)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        GameManager.levelScene = level;
        // The number of passed difficulties is also the index of the next one: 0 leads to 0, 1 to
        // 1. After all three it stays at 2, the last.
        GameManager.difficultLevelCampaign = Math.Min(passed, 2);
        WaitScene.LoadScene("Level");
    }
}
