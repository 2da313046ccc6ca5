using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The talent screen. Talents are permanent bonuses for every battle. Gold upgrades a random one out of twelve,
/// preferably one at a low level, while a highlight runs over them like on a wheel. Each player level allows one more
/// upgrade.
/// </summary>
public class TalentScreen : Component, IBackStep
{
    /// <summary>The name under which <see cref="SeenNews"/> knows the power-up talent.</summary>
    const string PowerUpNewsKey = "UITalentPowerUp";

    const string FirstVisitKey = "FirstShowTalent";

    const int HighlightRounds = 3;

    static TalentScreen? lastInstance;

    public static TalentScreen? Instance => lastInstance.Exists() ? lastInstance : null;

    public static readonly int MaxUpgrades = TalentLevels.Trained.Length * TalentLevels.MaxLevel;

    public Transform TalentList = null!;
    public Text UpgradeCountText = null!;
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text EffectText = null!;
    public Text RequiredLevelText = null!;
    public Button UpgradeButton = null!;
    public PriceTag Price = null!;
    public GameObject LevelLock = null!;
    public Toggle SkipAnimationToggle = null!;
    public TalentResultPanel ResultPanel = null!;

    /// <summary>The buttons of all talents, in the order of their ids.</summary>
    public TalentButton[] TalentButtons { get; private set; } = [];

    /// <summary>Whether the highlight is still running after an upgrade.</summary>
    public bool IsRolling { get; private set; }

    TalentId? selectedTalent;

    /// <summary>The highlight that runs when the screen opens. The player's first selection stops it.</summary>
    Routine? introRoutine;

    /// <summary>The number of upgrades that the player's level allows in total.</summary>
    static int AllowedUpgrades => Math.Min(Inventory.GetProfileLevel(), MaxUpgrades);

    /// <summary>Whether the player's level allows another upgrade, and the player can afford it.</summary>
    public static bool CanUpgrade =>
        TalentLevels.CountTrainedLevels() < AllowedUpgrades
        && SavingsGoal.CanPayWithoutSavings(new(TalentLevels.GetTrainingGold()));

    protected override void Wake() => lastInstance = this;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        UpgradeButton.Clicked.SetOnlyListener(ClickUpgrade);
        TalentButtons = [.. Talent.All.Select(CreateButton)];
        RefreshTalents();
        introRoutine = StartRoutine(PlayIntro(GameRandom.Range(0, TalentLevels.Trained.Length)));
        GameObject.Add<RefreshWhenUncovered>().Refresh = RefreshAfterPopup;
        bool isFirstVisit = SaveData.GetInt(FirstVisitKey) == 0;
        if (isFirstVisit)
        {
            SaveData.SetInt(FirstVisitKey, 1);
            TalentHelpPopup.Instance.Show();
        }
        else
        {
            PieceCompensation.PayStonesAndShow();
        }
    }

    TalentButton CreateButton(Talent talent)
    {
        TalentButton button = Templates.Create("UI/TalentButton", parent: TalentList).Get<TalentButton>()!;
        button.Button.Clicked.SetOnlyListener(() => ClickTalentButton(talent.Id));
        return button;
    }

    /// <summary>Runs the highlight once over all trained talents, and then on to the one at this index.</summary>
    IEnumerator PlayIntro(int index)
    {
        ShowDetails(Talent.Of(TalentLevels.Trained[index]));
        for (int step = 0; step < TalentLevels.Trained.Length + index; step++)
        {
            Highlight(TalentLevels.Trained[step % TalentLevels.Trained.Length]);
            yield return Wait.Seconds(0.02f);
        }
        Select(TalentLevels.Trained[index]);
    }

    int IBackStep.BackOrder => 10;

    /// <summary>The back key does nothing while the highlight runs, and closes an open result first.</summary>
    bool IBackStep.GoBack()
    {
        if (IsRolling)
            return true;
        if (!ResultPanel.GameObject.IsActiveSelf)
            return false;
        ResultPanel.Close();
        return true;
    }

    public void ClickHome()
    {
        if (IsRolling)
            return;
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }

    public void ClickHelp()
    {
        SoundManager.PlayClick();
        TalentHelpPopup.Instance.Show();
    }

    void RefreshAfterPopup()
    {
        if (IsRolling)
            return;
        // The shop sells cards that raise talents, and ships that raise the player's level.
        RefreshTalents();
        if (selectedTalent is { } talent)
            ShowDetails(Talent.Of(talent));
    }

    void RefreshTalents()
    {
        for (int i = 0; i < TalentButtons.Length; i++)
            TalentButtons[i].Show(Talent.Of((TalentId)i));
        RefreshUpgradeButton();
    }

    void RefreshUpgradeButton()
    {
        int upgrades = TalentLevels.CountTrainedLevels();
        bool isAllowed = upgrades < AllowedUpgrades;
        LocalizationManager texts = LocalizationManager.Instance;
        UpgradeCountText.Value = texts.GetText("talent_upgrade_count", $"{upgrades}/{AllowedUpgrades}");
        Price.Show(new(TalentLevels.GetTrainingGold()));
        UpgradeButton.GameObject.SetActive(isAllowed);
        LevelLock.SetActive(!isAllowed && upgrades < MaxUpgrades);
        RequiredLevelText.Value = texts.GetText("talent_needs_pilot_level", upgrades + 1);
        TalentButtons[(int)TalentId.PowerUp]
            .RedDot.SetActive(SeenNews.UpdateRedDot(PowerUpNewsKey, PowerUpTalentPopup.IsReady ? 1 : 0));
    }

    public void ClickTalentButton(TalentId talent)
    {
        if (IsRolling)
            return;
        StopRoutine(introRoutine);
        SoundManager.PlayClick();
        Select(talent);
        // The other talents are only upgraded at random.
        if (talent != TalentId.PowerUp || Talent.Of(talent).Level >= Talent.Of(talent).MaxLevel)
            return;
        PowerUpTalentPopup.Instance.ShowNextLevel();
        SeenNews.MarkSeen(PowerUpNewsKey, PowerUpTalentPopup.IsReady ? 1 : 0);
        RefreshUpgradeButton();
    }

    void Select(TalentId talent)
    {
        Highlight(talent);
        ShowDetails(Talent.Of(talent));
    }

    void ShowDetails(Talent talent)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        NameText.Value = texts.GetText(talent.NameKey);
        LevelText.Value = texts.GetText(
            "level_number",
            talent.Level == 0 ? "0 → 1" : talent.Level.ToString(CultureInfo.InvariantCulture)
        );
        EffectText.Value = talent.DescribeEffect(talent.Level);
    }

    void Highlight(TalentId talent)
    {
        if (selectedTalent is { } previous)
            TalentButtons[(int)previous].SelectionMark.SetActive(false);
        selectedTalent = talent;
        TalentButtons[(int)talent].SelectionMark.SetActive(true);
        TalentButtons[(int)talent].Bounce();
    }

    /// <summary>Pays and upgrades at once. The animation only reveals the talent that was drawn.</summary>
    public void ClickUpgrade()
    {
        if (IsRolling || TalentLevels.CountTrainedLevels() >= AllowedUpgrades)
            return;
        SoundManager.PlayClick();
        if (Purchase.TryPay(new(TalentLevels.GetTrainingGold()), PaymentPurpose.Talent) is not { } bindingToken)
            return;
        StopRoutine(introRoutine);
        TalentId talent = PickTalent();
        AddTalentLevel(talent, bindingToken);
        if (SkipAnimationToggle.IsOn)
            ShowResult(talent);
        else
            StartRoutine(PlayRoll(talent));
    }

    public static void AddTalentLevel(TalentId talent, string bindingToken)
    {
        TalentLevels.Raise(talent, TalentSource.Spin, bindingToken);
        CombatPowerCalculator.Recalculate(saveToCloud: true);
    }

    /// <summary>
    /// Draws a talent to upgrade: the lower its level, the more likely it is. Talents at the top level are never drawn.
    /// </summary>
    public static TalentId PickTalent()
    {
        int[] levels = [.. TalentLevels.Trained.Select(TalentLevels.Get)];
        int lowest = levels.Min();
        int index = RandomChoice.PickWeightedIndex([
            .. levels.Select(level => level >= TalentLevels.MaxLevel ? 0 : 1f / (level - lowest + 1)),
        ]);
        return TalentLevels.Trained[index];
    }

    IEnumerator PlayRoll(TalentId talent)
    {
        IsRolling = true;
        UpgradeButton.Interactable = false;
        TalentId[] talents = TalentLevels.Trained;
        int lastStep = HighlightRounds * talents.Length + Array.IndexOf(talents, talent);
        for (int step = 0; step <= lastStep; step++)
        {
            Highlight(talents[step % talents.Length]);
            SoundManager.Instance.PlayInterfaceSound(Sounds.Coin);
            // The highlight gets faster with each round, but slows down for the last steps.
            int round = step / talents.Length;
            float secondsPerStep = round switch
            {
                0 => 0.1f,
                1 => 0.07f,
                2 => 0.04f,
                _ => 0.1f,
            };
            yield return Wait.Seconds(secondsPerStep);
        }
        yield return Wait.Seconds(0.35f);
        IsRolling = false;
        UpgradeButton.Interactable = true;
        ShowResult(talent);
    }

    public void ShowResult(TalentId talent)
    {
        Select(talent);
        RefreshTalents();
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        ResultPanel.Show(Talent.Of(talent));
    }
}
