namespace Vantorix.Game;

/// <summary>A card in a reward list: the item's icon, its amount and badges.</summary>
public class RewardCard : Component
{
    const float CountUpSeconds = 0.7f;
    const int MinAmountToCountUp = 10;

    /// <summary>Tint that sets a golden ship's part back behind the ship's icon.</summary>
    public static readonly Color DimmedPartColor = Color.FromHex("#6B5AA8");

    public Image ItemImage = null!;
    public Image FrameImage = null!;
    public Text AmountText = null!;

    // The parts of golden ships look alike, so their cards also show the ship and the number of the part.
    public Image GoldenShipImage = null!;
    public Text PartNumberText = null!;

    public GameObject? BonusMark;
    public GameObject? PieceMark;

    /// <summary>Marks an item that the player already owns.</summary>
    public GameObject OwnedTick = null!;

    /// <summary>
    /// A small second icon. In the shop, it is what the player gets instead of an item that is already owned. In a
    /// reward list, it is the owned item.
    /// </summary>
    public GameObject CornerIcon = null!;
    public Image CornerImage = null!;
    public Text CornerText = null!;

    /// <summary>Replaces the item info that a click opens, for cards that do not stand for exactly one item.</summary>
    public Action? ClickAction;

    public RewardType Reward { get; private set; }

    public int Amount { get; private set; }

    /// <param name="unlockedText">The text for an amount of 0, which means that the item is unlocked.</param>
    public void Show(RewardType id, int amount, string unlockedText)
    {
        Reward = id;
        Amount = amount;
        bool isUnlocked = amount == 0;
        TooltipTarget.Attach(GameObject, id);
        ItemImage.Sprite = Rewards.FindIcon(id);
        FrameImage.Sprite = Sprite.Load(isUnlocked ? "ui/frame-legend" : GetFrame(id));
        AmountText.Value = Rewards.FormatAmount(id, amount, unlockedText);
        AmountText.Color = isUnlocked ? Color.FromHex("#FFE08A") : Color.White;
        ShowGoldenShipPart(id);
        OwnedTick.SetActive(false);
        CornerIcon.SetActive(false);
        GameObject.SetActive(true);
    }

    static string GetFrame(RewardType id) =>
        id is RewardType.Crystal or RewardType.MythicalChest ? "ui/frame-epic" : "ui/frame-rare";

    /// <summary>In the shop: marks an item that the player already owns.</summary>
    public void MarkAsOwned()
    {
        OwnedTick.SetActive(true);
        ItemImage.Color = ItemImage.Color.WithAlpha(0.4f);
    }

    /// <summary>In the shop: shows what the player gets instead of the item or of pieces that are not needed.</summary>
    public void ShowReplacement(Prize replacement) =>
        ShowCornerIcon(replacement.Icon, FormatNumber(replacement.Amount));

    /// <summary>In a reward list: shows the owned item that this reward replaces.</summary>
    public void ShowReplacedItem(RewardType owned) => ShowCornerIcon(Rewards.FindIcon(owned), "");

    void ShowCornerIcon(Sprite? picture, string amount)
    {
        CornerIcon.SetActive(true);
        CornerImage.Sprite = picture;
        CornerText.Value = amount;
    }

    /// <summary>In a reward list: adds how many parts of the golden ship the player owns.</summary>
    public void ShowOwnedPartCount()
    {
        if (!GoldenShipStock.TryFindPart(Reward, out int ship, out _))
            return;
        int ownedParts = GoldenShipWorkshop.CountDifferentParts(ship);
        AmountText.Value += $"  <color=#8FA9CC>{ownedParts}/{GoldenShipStock.PartsPerShip[ship]}</color>";
    }

    void ShowGoldenShipPart(RewardType id)
    {
        bool isPart = GoldenShipStock.TryFindPart(id, out int ship, out int part);
        GoldenShipImage.GameObject.SetActive(isPart);
        PartNumberText.GameObject.SetActive(isPart);
        ItemImage.Color = isPart ? DimmedPartColor : Color.White;
        if (!isPart)
            return;
        GoldenShipImage.Sprite = Rewards.FindIcon(NumberedRewards.FindGoldenShip(ship));
        PartNumberText.Value = part.ToRoman();
    }

    public void ClickInfo()
    {
        if (ClickAction != null)
            ClickAction();
        else
            ItemInfoPopup.Show(Reward);
    }

    /// <summary>Animates the number from 0 up to the amount, unless it is small.</summary>
    public void CountUp(float delay)
    {
        if (Amount < MinAmountToCountUp)
            return;
        string full = AmountText.Value;
        string sign = full.StartsWith('x') ? "x" : "";
        AmountText.Value = sign + "0";
        Tween
            .Value(0, Amount, CountUpSeconds, count => AmountText.Value = sign + FormatNumber((int)count), AmountText)
            .Delay(delay)
            .Ease(Ease.OutCubic)
            .RunWhilePaused()
            .OnComplete(() => AmountText.Value = full);
    }

    public void Clear()
    {
        BonusMark?.SetActive(false);
        PieceMark?.SetActive(false);
        GameObject.SetActive(false);
    }

    protected override void OnDisable()
    {
        Tweens.StopAll(AmountText);
        PieceMark?.SetActive(false);
    }
}
