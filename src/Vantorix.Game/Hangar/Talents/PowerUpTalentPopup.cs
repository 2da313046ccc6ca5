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

    /// <summary>The crystals that each level costs. It also requires as many stars, which the player keeps.</summary>
    static readonly int[] CrystalsByLevel = [150, 250, 350, 450];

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
        Level < CrystalsByLevel.Length
        && TalentLevels.Trained.All(static talent => TalentLevels.Get(talent) >= RequiredOtherTalentLevel);

    static int RequiredStars => CrystalsByLevel[Level];

    static bool HasRequiredStars => CampaignRecords.CountAllStars() >= RequiredStars;

    static Price NextLevelPrice => new(Crystals: CrystalsByLevel[Level]);

    public static bool CanBuy => IsReady && HasRequiredStars && SavingsGoal.CanPayWithoutSavings(NextLevelPrice);

    public void ShowNextLevel()
    {
        int level = Level;
        Talent talent = Talent.Of(TalentId.PowerUp);
        LocalizationManager texts = LocalizationManager.Instance;
        FrameImage.Sprite = Sprite.Load(TalentButton.GetFrameSprite(talent, level));
        OldLevelText.Value = texts.GetText("level_number", level);
        NewLevelText.Value = texts.GetText("level_number", level + 1);
        EffectText.Value = talent.DescribeEffect(level + 1);
        int stars = CampaignRecords.CountAllStars();
        StarsText.Value = string.Create(CultureInfo.InvariantCulture, $"{stars}/{RequiredStars}");
        StarsText.Color = HasRequiredStars ? Color.White : PriceTag.UnaffordableColor;
        Price.Show(NextLevelPrice, isOpen: IsReady && HasRequiredStars);
        Show();
    }

    public void ClickUpgrade()
    {
        SoundManager.PlayClick();
        if (!IsShown || Level >= CrystalsByLevel.Length)
            return;
        if (!IsReady)
            ToastManager.Instance.Show(Localize("talent_needs_other_talents", RequiredOtherTalentLevel));
        else if (Purchase.HasAllButStones(NextLevelPrice) && !HasRequiredStars)
            ToastManager.Instance.Show(Localize("msg_not_enough_star"));
        else if (Purchase.TryPay(NextLevelPrice, PaymentPurpose.Talent) is { } bindingToken)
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
