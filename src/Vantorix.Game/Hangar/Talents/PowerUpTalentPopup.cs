using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The popup for buying the next level of the power-up talent. It costs crystals, and requires stars and a minimum
/// level of the twelve others.
/// </summary>
public class PowerUpTalentPopup : SingletonPopup<PowerUpTalentPopup>
{
    /// <summary>How much higher the other talents must be for each further level of this one.</summary>
    const int RequiredLevelStep = 3;

    /// <summary>
    /// The crystals that each level costs. The player also needs as many stars, but does not spend them.
    /// </summary>
    static readonly int[] crystalsByLevel = [150, 250, 350, 450];

    public Image FrameImage = null!;
    public Text OldLevelText = null!;
    public Text NewLevelText = null!;
    public Text EffectText = null!;
    public Text StarsText = null!;
    public PriceTag Price = null!;

    static int Level => TalentLevels.Get(TalentId.PowerUp);

    static int RequiredOtherTalentLevel => RequiredLevelStep * (Level + 1);

    /// <summary>Whether there is a next level, and the other talents are high enough for it.</summary>
    public static bool IsReady =>
        Level < crystalsByLevel.Length
        && TalentLevels.Trained.All(static talent => TalentLevels.Get(talent) >= RequiredOtherTalentLevel);

    public static bool CanBuy =>
        IsReady
        && CampaignRecords.CountAllStars() >= crystalsByLevel[Level]
        && SavingsGoal.CanPayWithoutSavings(new(Crystals: crystalsByLevel[Level]));

    public void ShowNextLevel()
    {
        int level = Level;
        int cost = crystalsByLevel[level];
        int stars = CampaignRecords.CountAllStars();
        Talent talent = Talent.Of(TalentId.PowerUp);
        LocalizationManager texts = LocalizationManager.Instance;
        FrameImage.Sprite = Sprite.Load(TalentButton.GetFrameSprite(talent, level));
        OldLevelText.Value = texts.GetText("grade_with_value", level);
        NewLevelText.Value = texts.GetText("grade_with_value", level + 1);
        EffectText.Value = talent.DescribeEffect(level + 1);
        StarsText.Value = string.Create(CultureInfo.InvariantCulture, $"{stars}/{cost}");
        StarsText.Color = stars >= cost ? Color.White : PriceTag.UnaffordableColor;
        Price.Show(new(Crystals: cost), isOpen: IsReady && stars >= cost);
        Show();
    }

    public void ClickUpgrade()
    {
        SoundManager.PlayClick();
        if (!IsShown || Level >= crystalsByLevel.Length)
            return;
        Price cost = new(Crystals: crystalsByLevel[Level]);
        if (!IsReady)
            ToastManager.Instance.Show(Localize("txt_require_all_sub_talent", RequiredOtherTalentLevel));
        else if (Purchase.HasAllButStones(cost) && CampaignRecords.CountAllStars() < cost.Crystals)
            ToastManager.Instance.Show(Localize("msg_not_enough_star"));
        else if (Purchase.TryPay(cost, PaymentPurpose.Talent) is { } bindingToken)
            UpgradeAndClose(bindingToken);
    }

    void UpgradeAndClose(string bindingToken)
    {
        TalentScreen.AddTalentLevel(TalentId.PowerUp, bindingToken);
        Hide(static () => TalentScreen.Instance?.ShowResult(TalentId.PowerUp));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}

/// <summary>The help popup of the talent screen.</summary>
public class TalentHelpPopup : SingletonPopup<TalentHelpPopup>
{
    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>
    /// Pays afterwards what players of old versions are owed. The talent screen leaves that to this popup when it shows
    /// the help on its own.
    /// </summary>
    public override void Hide() => Hide(PieceCompensation.PayStonesAndShow);
}
