namespace Vantorix.Game;

/// <summary>The player's level. After a battle, the bar moves from the old experience to the new.</summary>
public sealed class UIProgressUserEXP : Component
{
    const float BeforeRun = 1, LongestRun = 2.2f, PerSecond = 60;

    public Text txtUserLv = null!;
    public Image imgProgressEXP = null!;

    /// <summary>Whether it is part of a battle's result.</summary>
    public bool isAfterBattle;

    int shownLevel;

    protected override void Start()
    {
        int now = Inventory.GetUserProfileEXP(), before = isAfterBattle && GameManager.hasInstance ? Math.Min(GameManager.Instance.oldUserEXP, now) : now;
        shownLevel = Inventory.LevelAt(before);
        Show(before);
        if (!isAfterBattle)
            GameObject.Add<LooksAgain>().Look = () => Show(Inventory.GetUserProfileEXP());
        if (now > before)
            Tween.Value(before, now, Math.Min(LongestRun, (now - before) / PerSecond), value => Show((int)value), GameObject).Delay(BeforeRun).Ease(Ease.InOutQuad).Unscaled();
    }

    void Show(int experience)
    {
        int level = Inventory.LevelAt(experience);
        txtUserLv.Value = level.ToString(System.Globalization.CultureInfo.InvariantCulture);
        imgProgressEXP.Fill = Inventory.ProgressAt(experience);
        if (level == shownLevel)
            return;
        shownLevel = level;
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_UPGRADE);
        txtUserLv.Transform.PunchScale(new Vector2(0.5f), 0.5f, 3).Unscaled();
    }
}
