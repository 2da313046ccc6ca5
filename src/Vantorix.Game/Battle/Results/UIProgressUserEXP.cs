/*
 * Shows the profile level with a bar, which catches up with experience gained in a battle. Start
 * chooses the starting value and draws it; a tween then calls Show for the values in between.
 * Outside a battle's result there is no tween, and a refresh callback calls Show with the current
 * experience instead.
 */
namespace Vantorix.Game;

/// <summary>The player's level. After a battle, the bar moves from the old experience to the new.</summary>
public sealed class UIProgressUserEXP : Component
{
    const float FillDelay = 1;
    const float MaxFillSeconds = 2.2f;
    const float ExperiencePerSecond = 60;

    public Text txtUserLv = null!;
    public Image imgProgressEXP = null!;

    /// <summary>Whether it is part of a battle's result.</summary>
    public bool isAfterBattle;

    int shownLevel;

    protected override void Start()
    {
        int experience = Inventory.GetUserProfileEXP();
        int previous = experience;
        // The smaller value is taken so that the bar cannot start above the current experience and
        // run backwards.
        if (isAfterBattle && GameManager.hasInstance)
            previous = Math.Min(GameManager.Instance.oldUserEXP, experience);
        shownLevel = Inventory.LevelAt(previous);
        Show(previous);
        if (!isAfterBattle)
            GameObject.Add<RefreshWhenUncovered>().Look = () => Show(Inventory.GetUserProfileEXP());
        if (experience <= previous)
            return;
        float seconds = Math.Min(MaxFillSeconds, (experience - previous) / ExperiencePerSecond);
        Tween
            .Value(previous, experience, seconds, value => Show((int)value), GameObject)
            .Delay(FillDelay)
            .Ease(Ease.InOutQuad)
            .Unscaled();
    }

    void Show(int experience)
    {
        int level = Inventory.LevelAt(experience);
        txtUserLv.Value = level.ToString(System.Globalization.CultureInfo.InvariantCulture);
        imgProgressEXP.Fill = Inventory.ProgressAt(experience);
        // Compares with the last drawn level, so the effect plays once per change, even if one
        // step skips several levels.
        if (level == shownLevel)
            return;
        shownLevel = level;
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE);
        txtUserLv.Transform.PunchScale(new Vector2(0.5f), 0.5f, 3).Unscaled();
    }
}
