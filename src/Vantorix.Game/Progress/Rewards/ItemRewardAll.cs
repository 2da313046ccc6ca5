namespace Vantorix.Game;

/// <summary>A card in a reward list: the item's icon, its amount and badges.</summary>
public class ItemRewardAll : Component
{
    const float CountSeconds = 0.7f;

    public static readonly string[] Numerals =
    [
        "I",
        "II",
        "III",
        "IV",
        "V",
        "VI",
        "VII",
        "VIII",
        "IX",
        "X",
        "XI",
        "XII",
        "XIII",
        "XIV",
        "XV",
    ];

    /// <summary>Tint that sets a golden ship's part back behind the ship's icon.</summary>
    public static readonly Color DimmedPartColor = Color.Hex("#6B5AA8");

    public Image imgItem = null!;
    public Image frame = null!;
    public Text txtValue = null!;

    /// <summary>The parts of golden ships look alike, so these show the ship and the number of the part.</summary>
    public Image partOf = null!;
    public Text txtPart = null!;

    public GameObject? bonusText;
    public GameObject? piece;

    /// <summary>
    /// A tick for an item that the player already owns, and a small icon in the corner for what replaces it.
    /// </summary>
    public GameObject ownedMark = null!;
    public GameObject cornerIcon = null!;
    public Image imgCorner = null!;
    public Text txtCorner = null!;

    /// <summary>Replaces the item info that a click opens, for cards that do not stand for exactly one item.</summary>
    public Action? showInfo;

    public TypeRewardAll Id { get; private set; }

    public int Amount { get; private set; }

    public void Show(TypeRewardAll id, int amount, string unlocked)
    {
        Id = id;
        Amount = amount;
        TooltipTarget.Attach(GameObject, id);
        imgItem.Sprite = Rewards.Icon(id);
        frame.Sprite = Sprite.Load(
            amount == 0 ? "ui/frame-legend"
            : id is TypeRewardAll.CRYSTAL or TypeRewardAll.MYTHICAL_CHEST ? "ui/frame-epic"
            : "ui/frame-rare"
        );
        txtValue.Value = Rewards.AmountText(id, amount, unlocked);
        txtValue.Color = amount == 0 ? Color.Hex("#FFE08A") : Color.White;
        ShowPart(id);
        ownedMark.SetActive(false);
        cornerIcon.SetActive(false);
        GameObject.SetActive(true);
    }

    /// <summary>In the shop: marks the item as already owned, and shows what is paid instead.</summary>
    public void MarkAsOwned(Prize instead)
    {
        ownedMark.SetActive(true);
        imgItem.Color = imgItem.Color.WithAlpha(0.4f);
        ShowCornerIcon(instead.Icon, Number(instead.Amount));
    }

    /// <summary>In a reward list: shows the owned item that this reward replaces.</summary>
    public void ShowReplacedItem(TypeRewardAll owned) => ShowCornerIcon(Rewards.Icon(owned), "");

    /// <summary>In the shop: shows the stones that are paid for pieces that no item needs any more.</summary>
    public void AddStones(int stones) =>
        ShowCornerIcon(Rewards.Icon(TypeRewardAll.RANDOM_EVOLVE_STONE), Number(stones));

    void ShowCornerIcon(Sprite? picture, string amount)
    {
        cornerIcon.SetActive(true);
        imgCorner.Sprite = picture;
        txtCorner.Value = amount;
    }

    /// <summary>In a reward list: adds how many parts of the golden ship the player owns.</summary>
    public void ShowPartCount()
    {
        if (HextechManager.GetShipPartIndex(Id, TypeHextechShip.GOLDEN, out int ship, out _))
            txtValue.Value +=
                $"  <color=#8FA9CC>{HextechWorkshop.PartsOwned(ship)}/{HextechManager.totalPart[ship]}</color>";
    }

    void ShowPart(TypeRewardAll id)
    {
        bool isPart = HextechManager.GetShipPartIndex(id, TypeHextechShip.GOLDEN, out int ship, out int part);
        partOf.GameObject.SetActive(isPart);
        txtPart.GameObject.SetActive(isPart);
        imgItem.Color = isPart ? DimmedPartColor : Color.White;
        if (!isPart)
            return;
        partOf.Sprite = Rewards.Icon(TypeRewardAll.GOLDEN_SHIP1 + ship);
        txtPart.Value = Numerals[part];
    }

    public void ClickInfo()
    {
        if (showInfo != null)
            showInfo();
        else
            UIItemInfo.Show(Id);
    }

    /// <summary>Animates the number from 0 up to the amount, unless it is small.</summary>
    public void CountUp(float delay)
    {
        if (Amount < 10)
            return;
        string full = txtValue.Value;
        string sign = full.StartsWith('x') ? "x" : "";
        txtValue.Value = sign + "0";
        Tween
            .Value(0, Amount, CountSeconds, count => txtValue.Value = sign + Number((int)count), txtValue)
            .Delay(delay)
            .Ease(Ease.OutCubic)
            .Unscaled()
            .OnComplete(() => txtValue.Value = full);
    }

    public void Clear()
    {
        bonusText?.SetActive(false);
        piece?.SetActive(false);
        GameObject.SetActive(false);
    }

    protected override void OnDisable()
    {
        Tweens.KillAll(txtValue);
        piece?.SetActive(false);
    }
}
