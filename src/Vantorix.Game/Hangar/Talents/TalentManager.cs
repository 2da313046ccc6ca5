using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The talent screen. Talents are permanent bonuses for every battle. Gold upgrades a random one out of twelve,
/// preferably one at a low level, while a highlight runs over them like on a wheel. Each player level allows one more
/// upgrade.
/// </summary>
public class TalentManager : Component, IBackStep
{
    /// <summary>Stored for the red dot of the talent that raises others.</summary>
    const string PowerUpNewsKey = "UITalentPowerUp";

    const int DrawnTalents = 12;
    const int TopLevel = 12;
    const int HighlightRounds = 3;
    const int PowerUp = (int)TalentID.POWER_UP;

    static TalentManager? activeInstance;

    public static TalentManager? instance => activeInstance.IsAlive() ? activeInstance : null;

    public const int maxUpgrade = 144;

    public UITalentItem[] talentItem = [];
    public Text txtPoints = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtDetail = null!;
    public Text txtLock = null!;
    public Button btnUpgrade = null!;
    public PriceTag price = null!;
    public GameObject levelLock = null!;
    public Toggle skipSpin = null!;
    public TalentResult result = null!;

    /// <summary>Whether the highlight is still running after an upgrade.</summary>
    public bool isSelecting { get; private set; }

    int currentSelect = -1;

    /// <summary>
    /// The highlight animation that plays when the screen opens. The player's first selection stops it.
    /// </summary>
    Routine? introRoutine;

    /// <summary>Whether the player's level allows another upgrade, and the player can afford it.</summary>
    public static bool CanUpgrade =>
        ItemManager.GetTalentUpgraded() < Math.Min(Inventory.GetUserProfileLevel(), maxUpgrade)
        && SavingGoal.CanPayWithoutSavings(new(ItemManager.GetTalentUpgradeCost()));

    protected override void Wake() => activeInstance = this;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        btnUpgrade.OnClick.Set(ClickUpgrade);
        for (int i = 0; i < talentItem.Length; i++)
        {
            int talent = i;
            talentItem[i].button.OnClick.Set(() => ClickSelectTalent(talent));
            talentItem[i].select.SetActive(false);
        }
        ShowAll();
        introRoutine = StartRoutine(PlayIntro(Rng.Range(0, DrawnTalents)));
        GameObject.Add<RefreshWhenUncovered>().Look = RefreshAfterPopup;
        if (MGEncryptedData.GetInt("FirstShowTalent") != 0)
        {
            StoneTransfer.PayAndShow();
            return;
        }
        MGEncryptedData.SetInt("FirstShowTalent", 1);
        UIHelpTalent.Instance.Show();
    }

    /// <summary>Runs the highlight once over all talents, and then on to the given one.</summary>
    IEnumerator PlayIntro(int talent)
    {
        ShowDetails(Talent.Of(talent));
        for (int step = 0; step < DrawnTalents + talent; step++)
        {
            Highlight(step % DrawnTalents);
            yield return Wait.Seconds(0.02f);
        }
        Select(talent);
    }

    int IBackStep.BackOrder => 10;

    /// <summary>Blocks the back key while the highlight runs. An open result closes first.</summary>
    bool IBackStep.GoBack()
    {
        if (isSelecting)
            return true;
        if (!result.GameObject.ActiveSelf)
            return false;
        result.Close();
        return true;
    }

    public void ClickHome()
    {
        if (isSelecting)
            return;
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }

    public void ClickHelp()
    {
        SoundManager.PlayClick();
        UIHelpTalent.Instance.Show();
    }

    /// <summary>
    /// Refreshes after a popup has closed: the shop sells cards that raise talents, and ships that raise the player's
    /// level.
    /// </summary>
    void RefreshAfterPopup()
    {
        if (isSelecting)
            return;
        ShowAll();
        ShowDetails(Talent.Of(currentSelect));
    }

    void ShowAll()
    {
        for (int i = 0; i < talentItem.Length; i++)
            talentItem[i].Show(Talent.Of(i));
        UpdateUI();
    }

    void UpdateUI()
    {
        int upgrades = ItemManager.GetTalentUpgraded();
        int level = Inventory.GetUserProfileLevel();
        LocalizationManager texts = LocalizationManager.Instance;
        txtPoints.Value = texts.GetLocalizedValue("txt_talent_ugpraded", $"{upgrades}/{Math.Min(level, maxUpgrade)}");
        Price cost = new(ItemManager.GetTalentUpgradeCost());
        price.Show(cost);
        btnUpgrade.GameObject.SetActive(upgrades < maxUpgrade && upgrades < level);
        levelLock.SetActive(upgrades < maxUpgrade && upgrades >= level);
        txtLock.Value = texts.GetLocalizedValue("txt_require_exp_lv", upgrades + 1);
        talentItem[PowerUp].notice.SetActive(SeenNews.HasRedDot(PowerUpNewsKey, UITalentPowerUp.IsReady ? 1 : 0));
    }

    public void ClickSelectTalent(int talent)
    {
        if (isSelecting)
            return;
        StopRoutine(introRoutine);
        SoundManager.PlayClick();
        Select(talent);
        if (talent != PowerUp || Talent.Of(talent).Level >= Talent.Of(talent).TopLevel)
            return;
        UITalentPowerUp.Instance.ShowNext();
        SeenNews.MarkSeen(PowerUpNewsKey, UITalentPowerUp.IsReady ? 1 : 0);
        UpdateUI();
    }

    void Select(int talent)
    {
        Highlight(talent);
        ShowDetails(Talent.Of(talent));
    }

    void ShowDetails(Talent talent)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        txtName.Value = texts.GetLocalizedValue(talent.NameKey);
        txtLevel.Value = texts.GetLocalizedValue(
            "grade_with_value",
            talent.Level == 0 ? "0 → 1" : talent.Level.ToString(CultureInfo.InvariantCulture)
        );
        txtDetail.Value = talent.Detail(talent.Level);
    }

    void Highlight(int talent)
    {
        if (currentSelect >= 0)
            talentItem[currentSelect].select.SetActive(false);
        currentSelect = talent;
        talentItem[talent].select.SetActive(true);
        talentItem[talent].Active();
    }

    /// <summary>Pays and upgrades at once. The animation only reveals the talent that was drawn.</summary>
    public void ClickUpgrade()
    {
        if (isSelecting || ItemManager.GetTalentUpgraded() >= Math.Min(Inventory.GetUserProfileLevel(), maxUpgrade))
            return;
        SoundManager.PlayClick();
        if (Purchase.TryPay(new(ItemManager.GetTalentUpgradeCost()), PaymentPurpose.Talent) is not { } bindingToken)
            return;
        StopRoutine(introRoutine);
        int talent = GetRandomTalent();
        Upgrade(talent, bindingToken);
        if (skipSpin.IsOn)
            ShowResult(talent);
        else
            StartRoutine(RunHighlight(talent));
    }

    public static void Upgrade(int talent, string bindingToken)
    {
        ItemManager.AddTalentLevel((TalentID)talent, TalentSource.Spin, bindingToken);
        ItemManager.UpdateCP(false, true);
    }

    /// <summary>
    /// Draws a talent to upgrade: the lower its level, the more likely it is. Talents at the top level are never drawn.
    /// </summary>
    public static int GetRandomTalent()
    {
        int[] levels =
        [
            .. Enumerable.Range(0, DrawnTalents).Select(static talent => ItemManager.GetTalentLevel((TalentID)talent)),
        ];
        int lowest = levels.Min();
        return MGUtils.RollChance([.. levels.Select(level => level >= TopLevel ? 0 : 1f / (level - lowest + 1))]);
    }

    IEnumerator RunHighlight(int talent)
    {
        isSelecting = true;
        btnUpgrade.Interactable = false;
        for (int step = 0; step <= HighlightRounds * DrawnTalents + talent; step++)
        {
            Highlight(step % DrawnTalents);
            SoundManager.Instance.PlaySoundUI(Sounds.SOUND_COIN);
            int round = step / DrawnTalents;
            yield return Wait.Seconds(
                round switch
                {
                    0 => 0.1f,
                    1 => 0.07f,
                    2 => 0.04f,
                    _ => 0.1f,
                }
            );
        }
        yield return Wait.Seconds(0.35f);
        isSelecting = false;
        ShowResult(talent);
    }

    public void ShowResult(int talent)
    {
        btnUpgrade.Interactable = true;
        Select(talent);
        ShowAll();
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE);
        result.Show(Talent.Of(talent));
    }
}
