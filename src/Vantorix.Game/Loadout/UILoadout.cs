using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The last screen before a battle: difficulty and reward, the boosters to take along, and the energy it costs.
/// </summary>
public partial class UILoadout : SingletonPopup<UILoadout>
{
    const int LastLevelWithoutExit = 4;
    const int MaxDifficulty = 2;

    public Button btnClose = null!;
    public Button btnStart = null!;
    public Button btnBack = null!;
    public Button btnNext = null!;
    public Text txtEnergy = null!;
    public Text txtLevelCampaign = null!;
    public Text txtMode = null!;
    public Text txtGoldAward = null!;
    public Text txtRequire = null!;
    public Text txtStoneDrop = null!;
    public GameObject botContentCampaign = null!;
    public GameObject contentEndless = null!;
    public GameObject starRequire = null!;
    public GameObject stoneDrop = null!;
    public GameObject stoneBonus = null!;
    public Image imgStoneBonus = null!;
    public Image modePlate = null!;

    /// <summary>One for each difficulty, lit if the level was won on it.</summary>
    public Image[] stars = [];

    /// <summary>The selected difficulty, from 0.</summary>
    int index;
    int conditionStar;
    int totalStars;
    bool isEndless;
    bool isClickPlay;

    /// <summary>The level for which the loadout was opened, kept in case the static value changes.</summary>
    readonly int Level = GameManager.levelScene;

    int Stars => DecodeData.Get(SaveKeys.PASS_CAMPAIGN + Level, 1);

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
        ShowOnTop();
    }

    protected override Action Reopen
    {
        get
        {
            SideBattle? battle = side;
            DailyChallenge? card = challenge;
            bool isFree = isFreeTurn;
            bool endless = isEndless;
            int level = Level;
            int selectedDifficulty = index;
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
                    Instance.ShowAgain(selectedDifficulty);
            };
        }
    }

    protected override void Start()
    {
        ItemManager.shipRecommend = 0;
        // The price of a ship depends on this value, and only the campaign sets another one.
        GameManager.difficultLevelCampaign = 0;
        LoadoutBoosters.RefundReservations();
        btnStart.OnClick.Set(ClickStart);
        btnClose.OnClick.Set(Hide);
        btnBack.OnClick.Set(() => ChangeDifficulty(-1));
        btnNext.OnClick.Set(() => ChangeDifficulty(1));
        btnClose.GameObject.SetActive(!MustContinue);
        totalStars = ItemManager.GetAllCurrentStar();
        sideView.GameObject.SetActive(false);
        if (side != null)
            SetUpSideBattle(side);
        else if (challenge != null)
            SetUpChallenge(challenge);
        else if (!isEndless)
            SetUpCampaign();
        btnStart.Get<ContinueKeyTarget>()!.Enabled = challenge != null ? isFreeTurn : side?.Fee == null;
        ShowBoosters();
        GameObject.Add<RefreshWhenUncovered>().Look = RefreshAfterPopup;
    }

    /// <summary>
    /// Refreshes after a popup has closed. A new VIP level, for example, raises the reward and makes boosters free.
    /// </summary>
    void RefreshAfterPopup()
    {
        Refresh();
        if (!isEndless && side == null && challenge == null)
            ShowGold();
    }

    void SetUpCampaign()
    {
        LoadoutBoosters.RestoreSelection();
        UIRetryBooster.MoveToStock()?.TakeWon();
        LoadoutBoosters.RestoreShip();
        txtLevelCampaign.Value = Localize(LocalizationKey.title_level_with_value, Level);
        index = difficulty ?? Math.Min(Stars, MaxDifficulty);
        if (index > 0 && totalStars < StarRequirement.Required(Level, index))
            index--;
        UpdateUI();
    }

    void ChangeDifficulty(int step)
    {
        SoundManager.PlayClick();
        index = Math.Clamp(index + step, 0, MaxDifficulty);
        if (challenge != null)
            ShowChallenge(challenge);
        else
            UpdateUI();
        modePlate.Transform.LocalScale = Vector2.One;
        modePlate.Transform.PunchScale(new Vector2(0.08f), 0.25f, 2).Unscaled();
    }

    static readonly LocalizationKey[] DifficultyKeys =
    [
        LocalizationKey.btn_medium,
        LocalizationKey.btn_hard,
        LocalizationKey.title_crazy_mode,
    ];

    void ShowDifficulty(int passed)
    {
        btnBack.GameObject.SetActive(index > 0);
        btnNext.GameObject.SetActive(index < MaxDifficulty);
        txtMode.Value = Localize(DifficultyKeys[index]);
        txtMode.Color = SideBattleView.DifficultyColors[index];
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < passed ? "ui/star-on" : "ui/star-off");
    }

    public void UpdateUI()
    {
        ShowDifficulty(Stars);
        GameManager.difficultLevelCampaign = index;
        stoneDrop.SetActive(index > 0);
        txtStoneDrop.Value = $"+{GameManager.StoneBonusPercent * index}%";
        stoneBonus.SetActive(index == 0 && LevelLibrary.IsBossLevel(Level));
        if (stoneBonus.ActiveSelf)
        {
            int stone = ItemManager.typeStoneBoss[Level / BossRecord.LevelsPerBoss - 1];
            imgStoneBonus.Sprite = Sprite.Load($"icons/stone-{stone:00}");
            imgStoneBonus.Color = Color.White.WithAlpha(Enemy.BossHoldsStone(Level) ? 1 : 0.3f);
        }
        ShowGold();
        conditionStar = StarRequirement.Required(Level, index);
        starRequire.SetActive(index > 0 && totalStars < conditionStar);
        txtRequire.Value = $"{totalStars}/{conditionStar}";
        btnStart.Dim(index > Stars || starRequire.ActiveSelf);
        ShowHelp();
    }

    /// <summary>Shows the gold for a win. A difficulty that was won before pays a tenth.</summary>
    void ShowGold()
    {
        int gold = PilotManager.WithReadyPilots(
            ItemManager.costEnergyCampaign,
            () => EndGameGoldManager.TotalCampaignGoldReward(Level, index, Stars <= index ? 1 : 10, ItemManager.vip)
        );
        int goldWithBonus = GameManager.WithGoldBonus(gold);
        txtGoldAward.Value = Number(goldWithBonus);
        txtGoldAward.Color = goldWithBonus > gold ? Color.Hex("#7CF29A") : Color.White;
    }

    /// <summary>
    /// Whether the loadout cannot be closed. After each of the first levels the player has to go on to the next battle,
    /// unless the energy is used up.
    /// </summary>
    static bool MustContinue =>
        UIGameplay.instance.IsAlive()
        && DecodeData.Get(SaveKeys.LEVEL) <= LastLevelWithoutExit
        && EnergyTimeManager.CheckEnoughEnergy(ItemManager.costEnergyCampaign);

    /// <summary>
    /// Closes the loadout and returns the boosters to stock. After a battle this leads home, or to the screen of the
    /// mode.
    /// </summary>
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
        if (MustContinue)
            return;
        SoundManager.PlayClick();
        RefundShip();
        LoadoutBoosters.RefundAll();
        if (UIGameplay.instance.IsAlive())
            Hide(() => WaitScene.LoadScene(side?.Mode.ExitScene ?? "Home"));
        else
            base.Hide();
    }

    protected override void OnAppQuit() => RefundUnused();

    /// <summary>Some buttons, such as the one to the VIP levels, close all popups without calling Hide.</summary>
    protected override void OnDestroy()
    {
        RefundUnused();
        base.OnDestroy();
    }

    /// <summary>Returns everything that was selected for a battle that does not take place.</summary>
    void RefundUnused()
    {
        if (isClickPlay)
            return;
        ExtraShips.Refund();
        LoadoutBoosters.RefundAll();
    }
}
