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
        int now = Inventory.GetUserProfileEXP();
        int before = isAfterBattle && GameManager.hasInstance ? Math.Min(GameManager.Instance.oldUserEXP, now) : now;
        shownLevel = Inventory.LevelAt(before);
        Show(before);
        if (!isAfterBattle)
            GameObject.Add<RefreshWhenUncovered>().Look = () => Show(Inventory.GetUserProfileEXP());
        if (now > before)
            Tween
                .Value(
                    before,
                    now,
                    Math.Min(MaxFillSeconds, (now - before) / ExperiencePerSecond),
                    value => Show((int)value),
                    GameObject
                )
                .Delay(FillDelay)
                .Ease(Ease.InOutQuad)
                .Unscaled();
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
