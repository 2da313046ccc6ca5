/*
 * Draws the profile level and its bar from an experience value, and animates what a battle has
 * added. Start draws the earlier experience at once, then a tween passes the values up to the
 * current one to Show. Show compares each level with shownLevel to notice a level-up.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The player's level. After a battle, the bar moves from the old experience to the new.</summary>
public sealed class PlayerLevelBar : Component
{
    const float FillDelay = 1;
    const float MaxFillSeconds = 2.2f;
    const float ExperiencePerSecond = 60;

    public Text LevelText = null!;
    public Image ExperienceBar = null!;

    /// <summary>Whether it is part of a battle's result.</summary>
    public bool IsOnBattleResult;

    int shownLevel;

    protected override void Start()
    {
        int experience = Inventory.GetProfileExperience();
        int previous = experience;
        if (IsOnBattleResult && BattleManager.HasInstance)
            previous = Math.Min(BattleManager.Instance.Experience.ProfileExperienceBefore, experience);
        // Must be set before the first Show, which would otherwise take the initial level for a
        // level-up and play the sound.
        shownLevel = Inventory.CalculateProfileLevel(previous);
        Show(previous);
        if (!IsOnBattleResult)
            GameObject.Add<RefreshWhenUncovered>().Refresh = () => Show(Inventory.GetProfileExperience());
        if (experience <= previous)
            return;
        // A gain of 30 fills in 0.5 seconds; from 132 on, the cap of 2.2 seconds applies and the
        // bar moves faster.
        float seconds = Math.Min(MaxFillSeconds, (experience - previous) / ExperiencePerSecond);
        Tween
            .Value(previous, experience, seconds, value => Show((int)value), GameObject)
            .Delay(FillDelay)
            .Ease(Ease.InOutQuad)
            .RunWhilePaused();
    }

    void Show(int experience)
    {
        int level = Inventory.CalculateProfileLevel(experience);
        LevelText.Value = level.ToString(CultureInfo.InvariantCulture);
        ExperienceBar.Fill = Inventory.CalculateProfileLevelProgress(experience);
        if (level == shownLevel)
            return;
        shownLevel = level;
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        LevelText.Transform.BounceScale(new Vector2(0.5f), 0.5f, 3).RunWhilePaused();
    }
}
