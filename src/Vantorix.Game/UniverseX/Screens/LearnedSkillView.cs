/*
 * Presents one learned skill with tweens alone, without an Update method. ShowLevelUp fills in the
 * icon and text, then starts three overlapping steps: the view pops in, the ring bursts, and the
 * view fades and deactivates itself. Each call starts from the beginning, so a view can be used
 * again while it still shows an earlier skill.
 */
namespace Vantorix.Game;

/// <summary>Shows for a moment that a skill was learned or upgraded, with its old and new level.</summary>
public sealed class LearnedSkillView : Component
{
    public readonly record struct LearnedSkill(
        UniverseXSkill.SkillCategory Category,
        Sprite Icon,
        int OldLevel,
        int NewLevel
    );

    const float PopSeconds = 0.25f;
    const float StaySeconds = 1.5f;
    const float FadeSeconds = 0.3f;
    const float BurstSeconds = 0.5f;
    const float BurstSize = 2.2f;

    static readonly Color Gold = Color.FromHex("#FFD86A");
    static readonly Color Blue = Color.FromHex("#8AE0FF");

    public Image IconImage = null!;

    /// <summary>A ring that expands behind the icon after the icon has appeared.</summary>
    public Image BurstRing = null!;
    public Text LevelsText = null!;
    public ControlGroup FadeGroup = null!;

    public void ShowLevelUp(LearnedSkill skill)
    {
        IconImage.Sprite = skill.Icon;
        LevelsText.Value =
            skill.OldLevel == 0
                ? Localize("universe_x_new_skill")
                : Localize("universe_x_level_up", skill.OldLevel, skill.NewLevel);
        // A fade left from an earlier call would hide the view in the middle of the new showing,
        // so old tweens are stopped before the state is reset.
        Tweens.StopAll(GameObject);
        GameObject.SetActive(true);
        FadeGroup.Alpha = 1;
        Transform.TweenScale(1, PopSeconds).From(0.2f).Ease(Ease.OutBack);
        Tweens.StopAll(BurstRing);
        BurstRing.Color = skill.Category == UniverseXSkill.SkillCategory.Weapon ? Gold : Blue;
        BurstRing.Transform.TweenScale(BurstSize, BurstSeconds).From(0.5f).Delay(PopSeconds).Ease(Ease.OutQuart);
        BurstRing.TweenAlpha(0, BurstSeconds).From(1).Delay(PopSeconds).Ease(Ease.Linear);
        // The delay counts from the call, not from the end of the pop, so the view is gone after
        // 1.5 + 0.3 = 1.8 seconds.
        FadeGroup.TweenAlpha(0, FadeSeconds).Delay(StaySeconds).OnComplete(() => GameObject.SetActive(false));
    }
}
