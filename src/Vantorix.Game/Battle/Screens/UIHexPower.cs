namespace Vantorix.Game;

/// <summary>
/// The gauge of a golden ship. Kills fill it, and each of its five levels gives the ship a bonus. At the top level it
/// keeps giving random ones.
/// </summary>
public sealed partial class UIHexPower : Component
{
    const int Top = 5;
    const float BossExpInterval = 1;
    const float BossExp = 10;
    const float NoticeTime = 2.2f;

    static readonly float[] targetLevel = [500, 650, 800, 1000, 1200];

    public GameObject progressObj = null!;
    public Image[] imgPower = [];
    public Image imgProgress = null!;
    public Text txtNotice = null!;
    public Color colorActive = Color.White;
    public Color colorInactive = Color.Hex("#7C88B0");

    public int levelPower;
    public float expPower;

    /// <summary>Whether each ship has been golden in this battle, by ship index.</summary>
    public readonly bool[] shipActivated = new bool[GameNumbers.MAX_SHIP];

    /// <summary>
    /// The skin that is golden at the moment. The player may have changed ships by the time the effect ends.
    /// </summary>
    MGShipSkin? golden;

    float untilBossExp = BossExpInterval;

    static PlayerController Ship => PlayerController.Instance;

    UIGameplay Screen => UIGameplay.instance!;

    protected override void Update()
    {
        untilBossExp -= Time.Delta;
        if (untilBossExp > 0)
            return;
        untilBossExp = BossExpInterval;
        if (IsFightingBoss && Player.Instance is { isDead: false })
            SetProgress(BossExp);
    }

    /// <summary>In modes with one boss after another, the breaks between them count as well.</summary>
    bool IsFightingBoss =>
        Screen.activeBosses > 0
        || (GameManager.Instance is { miniBossMode: true } or { bossRush: true } && GameManager.isPlaying);

    /// <summary>Adds experience. It gains one level at most, and the rest counts towards the next.</summary>
    public void SetProgress(float valueEXP)
    {
        if (!progressObj.ActiveSelf)
            return;
        expPower += valueEXP;
        float target = targetLevel[Math.Min(levelPower, Top - 1)];
        if (expPower >= target)
        {
            expPower = levelPower >= Top - 1 ? 0 : expPower - target;
            if (levelPower < Top)
            {
                imgPower[levelPower].Color = colorActive;
                levelPower++;
            }
            shipActivated[Ship.typeBull] = true;
            AddSkill(0);
        }
        imgProgress.Fill = expPower / targetLevel[Math.Min(levelPower, Top - 1)];
    }

    /// <summary>Gives the bonus of the current level. A value other than 0 sets the level first.</summary>
    public void AddSkill(int forceLv)
    {
        if (forceLv != 0)
            levelPower = forceLv;
        Notify(Give(levelPower));
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_DRONE_SPAWN);
        if (levelPower < Top && levelPower >= GoldenLevel(Ship.typeBull))
            progressObj.SetActive(false);
    }

    string Give(int level)
    {
        switch (level)
        {
            case 1:
                ShowGold(true);
                return Localize("golden_gives_life");
            case 2:
                Screen.perDmgGoldenShip = 0.1f;
                return Localize("golden_gives_damage", 10);
            case 3:
                Screen.perReduceEvolveGolden = 1.3f;
                return Localize("golden_gives_evolve", 15);
            case 4:
                Screen.perDmgGoldenShip = 0.2f;
                return Localize("golden_gives_damage", 20);
            default:
                return GiveRandomBonus();
        }
    }

    static string GiveRandomBonus()
    {
        switch (Rng.Range(0, 3))
        {
            case 0:
                Player.Instance.ActivateSafeZone(8);
                return Localize("golden_gives_shield");
            case 1:
                ItemInGamePlay.instance?.BoomClick(true);
                return Localize("golden_gives_bomb");
            default:
                Player.Instance.SuperPower(6);
                return Localize("golden_gives_super");
        }
    }

    void Notify(string text)
    {
        txtNotice.Value = text;
        Tweens.KillAll(txtNotice);
        txtNotice.Color = Color.White;
        txtNotice.TweenAlpha(0, 0.5f).Delay(NoticeTime);
        txtNotice.Transform.LocalScale = Vector2.One;
        txtNotice.Transform.PunchScale(new Vector2(0.3f), 0.5f, 3);
    }

    internal void ShowGold(bool isGolden)
    {
        Player player = Player.Instance;
        player.mgSkinCtrls.ElementAtOrDefault(Ship.typeBull)?.ChangeSkin(Ship.GetCurrentShipSkin());
        golden?.SetGolden(false);
        if (isGolden)
        {
            golden = Ship.currentMGShipSkin;
            golden?.SetGolden(true);
        }
        Ship.blade13Left?.ChangeGolden(isGolden);
        Ship.blade13Right?.ChangeGolden(isGolden);
        if (!isGolden)
            return;
        player.skinEffect?.SetActive(true);
        player.ShowMergeFlash();
    }

    public static int GoldenLevel(int ship) => HextechManager.GetHextechShipLv(ship, TypeHextechShip.GOLDEN);

    /// <summary>Empties the gauge, and takes back what it has given.</summary>
    public void RenewGolden()
    {
        Screen.perDmgGoldenShip = 0;
        Screen.perReduceEvolveGolden = 1;
        bool wasGolden = levelPower > 0;
        expPower = 0;
        levelPower = 0;
        imgProgress.Fill = 0;
        progressObj.SetActive(true);
        txtNotice.Color = txtNotice.Color.WithAlpha(0);
        foreach (Image icon in imgPower)
            icon.Color = colorInactive;
        if (wasGolden)
            ShowGold(false);
    }

    /// <summary>A ship can only be golden once per battle.</summary>
    public void ActivatePower(int indexShip)
    {
        if (shipActivated[indexShip])
            GameObject.SetActive(false);
        else
            RenewGolden();
    }

    public void RemoveGolden()
    {
        RenewGolden();
        GameObject.SetActive(false);
    }

    /// <summary>
    /// Gives the bonuses of all levels up to the given one; 0 for the highest that the ship's parts allow.
    /// </summary>
    public void ForceActiveGolden(int setLevel)
    {
        int highest = setLevel == 0 ? GoldenLevel(Ship.typeBull) : setLevel;
        for (int level = 1; level <= highest; level++)
        {
            imgPower[level - 1].Color = colorActive;
            AddSkill(level);
        }
    }
}
