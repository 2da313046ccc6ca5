/*
 * Announces a learned skill by starting a chain of tweens that ends with the item deactivating
 * itself. LevelUpSkill is the only entry point and can be called again at any moment, since it
 * stops running tweens and restores opacity before it starts new ones.
 */
namespace Vantorix.Game;

/// <summary>Shows for a moment that a skill was learned or upgraded, with its old and new level.</summary>
public sealed class UISkillItem : Component
{
    public readonly record struct Data(UniverseXSkill.TYPE Type, Sprite Icon, int CurrentLevel, int NextLevel);

    const float PopSeconds = 0.25f;
    const float StaySeconds = 1.5f;
    const float FadeSeconds = 0.3f;
    const float BurstSeconds = 0.5f;
    const float BurstSize = 2.2f;

    static readonly Color Gold = Color.Hex("#FFD86A");
    static readonly Color Blue = Color.Hex("#8AE0FF");

    public Image icon = null!;

    /// <summary>A ring that expands from behind the icon once that has appeared.</summary>
    public Image burst = null!;
    public Text levels = null!;
    public CanvasGroup fade = null!;

    public void LevelUpSkill(Data data)
    {
        icon.Sprite = data.Icon;
        // A current level of 0 means that the ship did not have the skill yet, so the text names
        // no levels.
        levels.Value =
            data.CurrentLevel == 0
                ? Localize("unix_new_skill")
                : Localize("unix_level_up", data.CurrentLevel, data.NextLevel);
        Tweens.KillAll(GameObject);
        GameObject.SetActive(true);
        fade.Alpha = 1;
        Transform.TweenScale(1, PopSeconds).From(0.2f).Ease(Ease.OutBack);
        Tweens.KillAll(burst);
        burst.Color = data.Type == UniverseXSkill.TYPE.WEAPON ? Gold : Blue;
        // The ring waits for the pop to end, so it runs from 0.25 to 0.75 seconds and is invisible
        // again long before the item fades at 1.5 seconds.
        burst.Transform.TweenScale(BurstSize, BurstSeconds).From(0.5f).Delay(PopSeconds).Ease(Ease.OutQuart);
        burst.TweenAlpha(0, BurstSeconds).From(1).Delay(PopSeconds).Ease(Ease.Linear);
        fade.TweenAlpha(0, FadeSeconds).Delay(StaySeconds).OnComplete(() => GameObject.SetActive(false));
    }
}
