namespace Vantorix.Game;

/// <summary>
/// Explains evolving: the three stages of a ship, and the evolve rank, which grows with each stage of any ship and
/// strengthens the whole fleet. Every three ranks give a badge.
/// </summary>
public class EvolveRankPopup : SingletonPopup<EvolveRankPopup>
{
    const float DamagePercentPerRank = 0.5f;

    const int RanksPerBadge = 3;

    /// <summary>After this many badges, they are shown as a better medal.</summary>
    const int BadgesPerMedal = 3;
    const int BadgeWidth = 36;
    const float PiecesSectionHeight = 190;

    static readonly string[] MedalSprites = ["icons/medal-bronze", "icons/medal-silver", "icons/medal"];

    public Text RankText = null!;
    public Text DamageBonusText = null!;
    public Text BadgeCountText = null!;
    public Image BadgeImage = null!;
    public EvolveStageCard[] Stages = [];

    /// <summary>The skins that are collected in pieces. Every single piece strengthens the ship.</summary>
    public GameObject PiecesSection = null!;
    public SkinPiecesView SecondSkinPieces = null!;
    public SkinPiecesView ThirdSkinPieces = null!;
    public Text PieceBonusText = null!;
    public UIRect Frame = null!;

    public void Show(int ship)
    {
        int rank = PlayerHangar.GetEvolveRank();
        RankText.Value = Localize("txt_current_evolve_rank", rank);
        ShowBadges(rank / RanksPerBadge);
        // Without a rank, the text says what the first one will bring.
        DamageBonusText.Value = Localize(
            rank == 0 ? "hangar_each_evolution" : "txt_buff_damage_allship",
            FormatNumber(DamagePercentPerRank * Math.Max(1, rank), "0.#")
        );
        for (int i = 0; i < Stages.Length; i++)
            Stages[i].Show(ship, i);
        ShowPieces(ship);
        base.Show();
    }

    void ShowBadges(int badges)
    {
        BadgeImage.GameObject.SetActive(badges > 0);
        ResetBox(DamageBonusText.Rect);
        if (badges > 0)
            MakeRoomForBadge(DamageBonusText.Rect);
        int medal = Math.Min(badges / BadgesPerMedal, MedalSprites.Length - 1);
        BadgeImage.Sprite = Sprite.Load(MedalSprites[medal]);
        BadgeCountText.Value = FormatNumber(badges);
    }

    static void MakeRoomForBadge(UIRect text)
    {
        text.AnchoredPosition += new Vector2(BadgeWidth, 0);
        text.SizeDelta -= new Vector2(BadgeWidth / 2, 0);
    }

    void ShowPieces(int ship)
    {
        bool hasPieces = false;
        if (ship <= Inventory.ShipsWithSkinPieces)
        {
            bool hasSecond = SecondSkinPieces.TryShow(ship, 2);
            bool hasThird = ThirdSkinPieces.TryShow(ship, 3);
            hasPieces = hasSecond || hasThird;
        }
        PiecesSection.SetActive(hasPieces);
        ResetBox(Frame);
        if (!hasPieces)
            return;
        Frame.SizeDelta += new Vector2(0, PiecesSectionHeight);
        PieceBonusText.Value = ItemInfo.FormatDamageBonus(ship, Inventory.GetDamagePercentPerSkinPiece(ship));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}

/// <summary>The progress in collecting the pieces of a skin.</summary>
public class SkinPiecesView : Component
{
    public Image SkinImage = null!;
    public Text PieceCountText = null!;

    /// <summary>Returns false if the skin does not come in pieces.</summary>
    public bool TryShow(int ship, int skin)
    {
        MatrixItem? item = MatrixItem.Find(NumberedRewards.FindShipSkin(ship, skin));
        GameObject.SetActive(item != null);
        if (item == null)
            return false;
        SkinImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship), ShipLooks.GetPalette(skin));
        bool isOwned = Skins.IsOwned(ship, skin);
        PieceCountText.Value = isOwned
            ? Localize("item_owned")
            : $"{Math.Min(item.CollectedPieces, item.PiecesForNextUnlock)}/{item.PiecesForNextUnlock}";
        PieceCountText.Color = isOwned ? Color.FromHex("#8CF5A4") : Color.White;
        return true;
    }
}

/// <summary>One stage: the ship's look and the requirements.</summary>
public class EvolveStageCard : Component
{
    public Image ShipImage = null!;
    public Image EvolvedPartsImage = null!;
    public Image StoneImage = null!;
    public Text TitleText = null!;
    public Text NeededStonesText = null!;
    public Text NeededPowerText = null!;
    public Text NeededLimitText = null!;
    public GameObject Requirements = null!;
    public GameObject ReachedMark = null!;

    /// <param name="stage">Counted from 0.</param>
    public void Show(int ship, int stage)
    {
        bool isReached = PlayerHangar.GetEvolveStage(ship) > stage;
        string? palette = ShipLooks.GetPalette(Math.Max(0, BattleSkins.GetSkin(ship)));
        ShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship), palette);
        EvolvedPartsImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship) + "-evolve", palette);
        // The higher the stage, the more clearly the new parts show.
        EvolvedPartsImage.Color = Color.White.WithAlpha(0.4f + 0.3f * stage);
        TitleText.Value = Localize("txt_evolve_state", stage + 1);
        Requirements.SetActive(!isReached);
        ReachedMark.SetActive(isReached);
        StoneImage.Sprite = Sprite.Load($"icons/stone-{ShipPrices.GetStoneKind(ship):00}");
        (int neededLimit, int neededPower) = Ships.EvolveRequirements[stage];
        NeededStonesText.Value = FormatNumber(ShipPrices.GetEvolveStones(ship, stage));
        NeededPowerText.Value = FormatNumber(neededPower);
        NeededLimitText.Value = FormatNumber(neededLimit);
    }
}
