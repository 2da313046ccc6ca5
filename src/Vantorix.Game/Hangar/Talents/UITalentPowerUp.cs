/*
 * Sells the next level of one talent for crystals, and holds a help popup that hands over to a
 * stone payout when it hides. The current level is the index into the cost table, so it decides
 * price, star requirement and whether a next level exists. ShowNext fills and opens the popup,
 * ClickUpgrade checks the conditions again and pays, and Finish raises the level before the result
 * appears.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The popup for buying the thirteenth talent. It costs crystals, and requires stars and a minimum level of the twelve
/// others.
/// </summary>
public class UITalentPowerUp : SingletonPopup<UITalentPowerUp>
{
    const int RequiredLevelStep = 3;
    /// <summary>
    /// The readiness check casts 0 to 11 to TalentID, so the other talents must keep these ids.
    /// </summary>
    const int OtherTalents = 12;

    /// <summary>Crystals that each level costs. The player must also have as many stars, which are not spent.</summary>
    static readonly int[] costCrystal = [150, 250, 350, 450];

    public Image imgFrame = null!;
    public Text txtLevelOld = null!;
    public Text txtLevelNew = null!;
    public Text txtDetail = null!;
    public Text txtStar = null!;
    public PriceTag price = null!;

    static int Level => ItemManager.GetTalentLevel(TalentID.POWER_UP);

    /// <summary>
    /// Going from level 0 to 1 needs level 3 in the others, and going from 3 to 4 needs 12.
    /// </summary>
    static int RequiredTalentLevel => RequiredLevelStep * (Level + 1);

    /// <summary>Whether there is a next level, and the other talents are high enough for it.</summary>
    public static bool IsReady =>
        Level < costCrystal.Length
        && Enumerable
            .Range(0, OtherTalents)
            .All(static talent => ItemManager.GetTalentLevel((TalentID)talent) >= RequiredTalentLevel);

    /// <summary>
    /// IsReady must come first, because it keeps the level inside the cost table.
    /// </summary>
    public static bool CanBuy =>
        IsReady
        && ItemManager.GetAllCurrentStar() >= costCrystal[Level]
        && SavingGoal.CanPayWithoutSavings(new(Crystals: costCrystal[Level]));

    /// <summary>
    /// Call only below the top level; at level 4 the cost lookup would be out of range.
    /// </summary>
    public void ShowNext()
    {
        int level = Level;
        int cost = costCrystal[level];
        int stars = ItemManager.GetAllCurrentStar();
        Talent talent = Talent.Of((int)TalentID.POWER_UP);
        LocalizationManager texts = LocalizationManager.Instance;
        imgFrame.Sprite = Sprite.Load(UITalentItem.FrameOf(talent, level));
        txtLevelOld.Value = texts.GetLocalizedValue("grade_with_value", level);
        txtLevelNew.Value = texts.GetLocalizedValue("grade_with_value", level + 1);
        txtDetail.Value = talent.Detail(level + 1);
        txtStar.Value = string.Create(CultureInfo.InvariantCulture, $"{stars}/{cost}");
        txtStar.Color = stars >= cost ? Color.White : PriceTag.UnaffordableColor;
        price.Show(new(Crystals: cost), isOpen: IsReady && stars >= cost);
        Show();
    }

    public void ClickUpgrade()
    {
        SoundManager.PlayClick();
        // Level is read anew here, so a click after the last level ends before the table lookup.
        if (!IsShowed || Level >= costCrystal.Length)
            return;
        Price cost = new(Crystals: costCrystal[Level]);
        if (!IsReady)
            ToastManager.instance.Show(Localize("txt_require_all_sub_talent", RequiredTalentLevel));
        else if (Purchase.HasMoney(cost) && ItemManager.GetAllCurrentStar() < cost.Crystals)
            ToastManager.instance.Show(Localize("msg_not_enough_star"));
        else if (Purchase.TryPay(cost, PaymentPurpose.Talent) is { } bindingToken)
            Finish(bindingToken);
    }

    void Finish(string bindingToken)
    {
        TalentManager.Upgrade((int)TalentID.POWER_UP, bindingToken);
        // The result opens through the callback given to Hide, and is skipped if there is no
        // talent screen.
        Hide(static () => TalentManager.instance?.ShowResult((int)TalentID.POWER_UP));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}

/// <summary>The help popup of the talent screen.</summary>
public class UIHelpTalent : SingletonPopup<UIHelpTalent>
{
    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>
    /// Overrides the plain Hide, so closing by the button also runs the payout.
    /// </summary>
    public override void Hide() => Hide(StoneTransfer.PayAndShow);
}
