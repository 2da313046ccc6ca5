/*
 * Fills and animates the result panel each time it is enabled, so isWon has to be set before that.
 * OnEnable works out the waves passed, then lets the battle's mode adjust the panel through the
 * public methods here. The animations run unscaled, so a slowed or stopped game does not hold them
 * up.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>What a battle came to: the panel over its dimmed field.</summary>
public sealed class BattleResult : Component
{
    const float CountTime = 1.1f;

    public bool isWon;
    public Text level = null!, wave = null!, time = null!, gold = null!, beaten = null!;
    public UIRect panel = null!;
    public CanvasGroup buttons = null!;

    /// <summary>One for each difficulty that was passed.</summary>
    public GameObject[] stars = [];

    protected override void OnEnable()
    {
        GameManager battle = GameManager.Instance;
        LevelManager? waves = LevelManager.instanceExists ? LevelManager.Instance : null;
        level.Value = LocalizationManager.Instance.GetLocalizedValue("title_level_with_value", GameManager.levelScene);
        // A win counts all waves. After a defeat the current wave does not count: with coutWave at
        // 4, 3 were passed, and at 0 the result stays 0.
        int passed = waves == null ? 0 : isWon ? waves.waveLength : Math.Max(0, waves.coutWave - 1);
        wave.Value = $"{passed}/{waves?.waveLength}";
        // Shrinks all stars to nothing first. It must come before the mode's Show, or it would
        // undo the stars shown there.
        ShowStars(0);
        battle.Mode.Show(this, passed);
        ShowBeaten(passed);
        time.Value = TimeSpan.FromSeconds(battle.timebonus).ToString(@"mm\:ss", CultureInfo.InvariantCulture);
        SoundManager.Instance.PlayMusic(isWon ? GAMESTATE.MUSIC_VICTORY2 : GAMESTATE.MUSIC_DEFEAT, false);
        CountGold();
        ComeIn();
        UIGameplay.instance?.OfferAfterBattle(isWon);
    }

    public void HideWaves() => wave.Transform.Parent!.GameObject.SetActive(false);

    public void HideStars()
    {
        // Hides the object two levels above each star, so both of these ancestors must exist.
        foreach (GameObject star in stars)
            star.Transform.Parent!.Parent!.GameObject.SetActive(false);
    }

    /// <summary>How the player fared among all others, where that is known.</summary>
    void ShowBeaten(int passed)
    {
        float? share = BeatenShare(LoadDataJson.instance, passed);
        beaten.GameObject.SetActive(share != null);
        beaten.Value = LocalizationManager.Instance.GetLocalizedValue("txt_you_beat_rate", share);
    }

    /// <summary>
    /// Null hides the line: without loaded data, in the tutorial, or when the mode itself gives no
    /// share.
    /// </summary>
    float? BeatenShare(LoadDataJson? others, int passed) =>
        others.IsAlive() && !GameContext.Instance.isTutorial ? GameManager.Instance.Mode.Beaten(others!, passed, isWon) : null;

    void CountGold()
    {
        // Stands at 0 during the delay, then counts up until 1.6 seconds have passed. The cast
        // drops fractions on the way.
        gold.Value = "0";
        Tween.Value(0, GameManager.goldMake, CountTime, now => gold.Value = ((int)now).ToString("N0", CultureInfo.InvariantCulture), gold)
            .Delay(0.5f).Ease(Ease.OutCubic).Unscaled();
    }

    /// <summary>The earned ones come in one by one.</summary>
    public void ShowStars(int earned)
    {
        // Stars start 0.22 seconds apart, the third at 0.99. Only the inner child is scaled, and
        // an earned count above the array's length does no harm.
        for (int i = 0; i < stars.Length; i++)
        {
            Transform star = stars[i].Transform.Child(0);
            star.LocalScale = Vector2.Zero;
            if (i < earned)
                star.TweenScale(1, 0.45f).Delay(0.55f + 0.22f * i).Ease(Ease.OutBack).Unscaled();
        }
    }

    void ComeIn()
    {
        CanvasGroup all = GameObject.GetOrAdd<CanvasGroup>();
        all.Alpha = 0;
        all.TweenAlpha(1, 0.3f).Unscaled();
        panel.AnchoredPosition = new Vector2(0, -260);
        panel.TweenAnchored(Vector2.Zero, 0.5f).Ease(Ease.OutBack).Unscaled();
        // Hidden at once, because the fade starts only after the panel has arrived at 0.5 seconds.
        buttons.Alpha = 0;
        buttons.TweenAlpha(1, 0.35f).Delay(0.75f).Unscaled();
    }
}
