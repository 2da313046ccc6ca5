using System.Globalization;

namespace Vantorix.Game;

/// <summary>The last screen before a battle: difficulty and reward, the boosters to take along, and the energy it costs.</summary>
public partial class UILoadout : SingletonPopup<UILoadout>
{
    const int LastLevelWithoutWayBack = 4, BossEvery = 4;

    public Button btnClose = null!, btnStart = null!, btnBack = null!, btnNext = null!;
    public Text txtEnergy = null!, txtLevelCampaign = null!, txtMode = null!, txtGoldAward = null!, txtRequire = null!, txtStoneDrop = null!;
    public GameObject botContentCampaign = null!, contentEndless = null!, starRequire = null!, stoneDrop = null!, stoneBonus = null!;
    public Image imgStoneBonus = null!, modePlate = null!;

    /// <summary>One for each difficulty, lit if the level was won on it.</summary>
    public Image[] stars = [];

    /// <summary>The selected difficulty, from 0.</summary>
    int index;
    int conditionStar, totalStars;
    bool isEndless, isClickPlay;

    /// <summary>The level for which the loadout was opened, kept in case the static value changes.</summary>
    readonly int Level = GameManager.levelScene;

    int Stars => DecodeData.Get(GAMESTATE.PASS_CAMPAIGN + Level, 1);

    /// <summary>The difficulty to preselect, such as that of a battle that was just lost.</summary>
    int? difficulty;

    public void ShowAgain(int? difficulty)
    {
        this.difficulty = difficulty;
        Show(false);
    }

    public void Show(bool isEndless)
    {
        this.isEndless = isEndless;
        if (isEndless)
            ShowEndless();
        else
            txtEnergy.Value = ItemManager.costEnergyCampaign.ToString(CultureInfo.InvariantCulture);
        Show(null, true, null);
    }

    protected override Action Again
    {
        get
        {
            (SideBattle? battle, DailyChallenge? card, bool isFree, bool endless, int level, int chosen) = (side, challenge, isFreeTurn, isEndless, Level, index);
            return () =>
            {
                GameManager.levelScene = level;
                if (battle != null)
                    Instance.Show(battle);
                else if (card != null)
                    Instance.Show(card, isFree);
                else if (endless)
                    Instance.Show(true);
                else
                    Instance.ShowAgain(chosen);
            };
        }
    }

    protected override void Start()
    {
        ItemManager.shipRecommend = 0;
        // The price of a ship depends on this value, and only the campaign sets another one.
        GameManager.difficultLevelCampaign = 0;
        LoadoutBoosters.Recover();
        btnStart.OnClick.Set(ClickStart);
        btnClose.OnClick.Set(Hide);
        btnBack.OnClick.Set(() => ChangeMode(-1));
        btnNext.OnClick.Set(() => ChangeMode(1));
        btnClose.GameObject.SetActive(!MustFly);
        totalStars = ItemManager.GetAllCurrentStar();
        sideView.GameObject.SetActive(false);
        if (side != null)
            StartSide(side);
        else if (challenge != null)
            StartChallenge(challenge);
        else if (!isEndless)
            StartCampaign();
        btnStart.Get<GoOnMark>()!.Enabled = challenge != null ? isFreeTurn : side?.Fee == null;
        ShowBoosters();
        GameObject.Add<LooksAgain>().Look = LookAgain;
    }

    /// <summary>Refreshes after a popup has closed. A new VIP level, for example, raises the reward and makes boosters free.</summary>
    void LookAgain()
    {
        Refresh();
        if (!isEndless && side == null && challenge == null)
            ShowGold();
    }

    void StartCampaign()
    {
        LoadoutBoosters.TakeLast();
        UIRetryBooster.Keep()?.TakeWon();
        LoadoutBoosters.TakeLastShip();
        txtLevelCampaign.Value = Say(LocalizationKey.title_level_with_value, Level);
        index = difficulty ?? Math.Min(Stars, 2);
        if (index > 0 && totalStars < StarGate.Required(Level, index))
            index--;
        UpdateUI();
    }

    void ChangeMode(int step)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        index = Math.Clamp(index + step, 0, 2);
        if (challenge != null)
            ShowChallenge(challenge);
        else
            UpdateUI();
        modePlate.Transform.LocalScale = Vector2.One;
        modePlate.Transform.PunchScale(new Vector2(0.08f), 0.25f, 2).Unscaled();
    }

    static readonly LocalizationKey[] Modes = [LocalizationKey.btn_medium, LocalizationKey.btn_hard, LocalizationKey.title_crazy_mode];

    void ShowDifficulty(int passed)
    {
        btnBack.GameObject.SetActive(index > 0);
        btnNext.GameObject.SetActive(index < 2);
        (txtMode.Value, txtMode.Color) = (Say(Modes[index]), SideBattleView.Hues[index]);
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < passed ? "ui/star-on" : "ui/star-off");
    }

    public void UpdateUI()
    {
        ShowDifficulty(Stars);
        GameManager.difficultLevelCampaign = index;
        stoneDrop.SetActive(index > 0);
        txtStoneDrop.Value = $"+{GameManager.MoreStones * index}%";
        stoneBonus.SetActive(index == 0 && Level >= BossEvery && Level % BossEvery == 0);
        if (stoneBonus.ActiveSelf)
        {
            imgStoneBonus.Sprite = Sprite.Load($"icons/stone-{ItemManager.typeStoneBoss[Level / BossEvery - 1]:00}");
            imgStoneBonus.Color = Color.White.WithAlpha(Enemy.BossHoldsStone(Level) ? 1 : 0.3f);
        }
        ShowGold();
        conditionStar = StarGate.Required(Level, index);
        starRequire.SetActive(index > 0 && totalStars < conditionStar);
        txtRequire.Value = $"{totalStars}/{conditionStar}";
        btnStart.Dim(index > Stars || starRequire.ActiveSelf);
        ShowHelp();
    }

    /// <summary>Shows the gold for a win. A difficulty that was won before pays a tenth.</summary>
    void ShowGold()
    {
        int gold = PilotManager.AskBeforeBattle(ItemManager.costEnergyCampaign, () => EndGameGoldManager.TotalCampaignGoldReward(Level, index, Stars <= index ? 1 : 10, ItemManager.vip));
        int raised = GameManager.Raised(gold);
        txtGoldAward.Value = Number(raised);
        txtGoldAward.Color = raised > gold ? Color.Hex("#7CF29A") : Color.White;
    }

    /// <summary>
    /// Whether the loadout cannot be closed. After each of the first levels the player has to go on to the next battle, unless the energy is used up.
    /// </summary>
    static bool MustFly => UIGameplay.instance.IsAlive() && DecodeData.Get(GAMESTATE.LEVEL) <= LastLevelWithoutWayBack
        && EnergyTimeManager.CheckEnoughEnergy(ItemManager.costEnergyCampaign);

    /// <summary>Closes the loadout and returns the boosters to stock. After a battle this leads home, or to the screen of the mode.</summary>
    public override void Hide()
    {
        if (isClickPlay)
        {
            base.Hide();
            return;
        }
        if (panelKinds.ActiveSelf)
        {
            panelKinds.SetActive(false);
            return;
        }
        if (MustFly)
            return;
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        GiveBackShip();
        LoadoutBoosters.GiveBackAll();
        if (UIGameplay.instance.IsAlive())
            Hide(() => WaitScene.LoadScene(side?.Mode.WayOut ?? "Home"));
        else
            base.Hide();
    }

    protected override void OnAppQuit() => GiveBackUnflown();

    /// <summary>Some buttons, such as the one to the VIP levels, close all popups without calling Hide.</summary>
    protected override void OnDestroy()
    {
        GiveBackUnflown();
        base.OnDestroy();
    }

    /// <summary>Returns everything that was selected for a battle that does not take place.</summary>
    void GiveBackUnflown()
    {
        if (isClickPlay)
            return;
        ExtraShips.GiveBack();
        LoadoutBoosters.GiveBackAll();
    }
}
