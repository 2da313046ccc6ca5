/*
 * Draws one chapter of the map and handles clicks on its play button, padlock and rewards.
 * UIUniverseXMap passes the data to Show, which must happen before a click, since the handlers use
 * the stored chapter. Rewards that cannot be claimed and a lack of energy lead to the popup and
 * the shop of the hub.
 */
namespace Vantorix.Game;

/// <summary>A chapter on the map, with its planet, the player's best result, and its rewards.</summary>
public sealed class UIUniverseXChapter : Component
{
    static readonly Color LockedColor = new(1 / 3f, 1 / 3f, 1 / 3f);
    static readonly Color LockedTextColor = Color.Hex("#A9B8D8");

    public Image planet = null!;
    public Text planetName = null!;
    public Text highestWave = null!;
    public Text bestTime = null!;
    public Text enemyPower = null!;
    public Button play = null!;
    public Button padlock = null!;
    public UIUniverseXReward[] rewards = [];

    ChapterDataSO chapter = null!;

    protected override void Start()
    {
        play.OnClick.Set(OnPlayButtonClick);
        padlock.OnClick.Set(OnPadlockClick);
        for (int i = 0; i < rewards.Length; i++)
        {
            // Each handler needs its own copy. Captured directly, i would have its final value in
            // all of them.
            int reward = i;
            rewards[i].button.OnClick.Set(() => OnRewardButtonClick(reward));
        }
    }

    public void Show(ChapterDataSO data)
    {
        chapter = data;
        planet.Sprite = data.planetSprite;
        planet.Color = data.IsReach ? Color.White : LockedColor;
        planetName.Color = data.IsReach ? Color.White : LockedTextColor;
        // Ids start at 0, so the chapter with Id 3 is titled as number 4.
        planetName.Value = $"{data.Id + 1}. {data.PlanetName}";
        highestWave.Value = data.IsComplete
            ? Localize("unix_complete")
            : Localize("unix_best_wave", $"{data.HighestWave}/{LevelPathSO.WaveCount}");
        // A time of 0 means that there is no best time to show.
        bestTime.Value = data.BestTime > 0 ? UIUniverseXGameplay.FormatSeconds(data.BestTime) : "–";
        int minDamage = (int)data.waveData.WaveDamage.At(0);
        int maxDamage = (int)data.waveData.WaveDamage.At(LevelPathSO.WaveCount);
        // The power is a range from the start to the last wave. Decimals are cut off first, so
        // 12.2 and 12.9 give a single 12.
        enemyPower.Value = minDamage == maxDamage ? $"{maxDamage}" : $"{minDamage}–{maxDamage}";
        play.GameObject.SetActive(data.IsReach);
        padlock.GameObject.SetActive(!data.IsReach);
        // Slots beyond the chapter's rewards get null, which hides them. That keeps the index of a
        // clicked slot within the list.
        for (int i = 0; i < rewards.Length; i++)
            rewards[i].Show(i < data.rewards.Count ? data.rewards[i] : null);
    }

    void OnPlayButtonClick()
    {
        SoundManager.PlayClick();
        // The shop is offered only when the energy is used up. If the start fails with energy
        // left, nothing more is shown here.
        if (UniverseXManager.Instance.TryPlay(chapter.Id) || UniverseXManager.XEnergy > 0)
            return;
        ToastManager.instance.Show(Localize("txt_not_enough_energy"));
        GameObject.FindFirst<UIUniverseX>()?.shop.Show();
    }

    void OnPadlockClick()
    {
        SoundManager.PlayClick();
        // The Id, counted from 0, equals the displayed number of the chapter before: for Id 3,
        // shown as 4, the message names chapter 3.
        ToastManager.instance.Show(Localize("txt_not_complete_previous_chapter", chapter.Id));
    }

    /// <summary>Claims a reward. If that is not possible yet, explains what it is and how to earn it.</summary>
    void OnRewardButtonClick(int index)
    {
        SoundManager.PlayClick();
        ChapterDataSO.Rewards reward = chapter.rewards[index];
        if (UniverseXManager.Instance.TryClaim(chapter.Id, index))
            Show(chapter);
        else if (reward.State != CONSTANTS.REWARD_STATES.IS_CLAIMED)
            GameObject.FindFirst<UIUniverseX>()?.reward.Show(reward);
    }
}
