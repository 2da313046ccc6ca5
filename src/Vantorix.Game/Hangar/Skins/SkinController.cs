/*
 * Keeps one ship and one previewed skin as its state, and rebuilds the panel from them whenever
 * either changes. Show picks the ship and ShowSkin the skin; both end in Refresh, which passes
 * ownership on to the methods that fill the power bar, the merge sources and the buy button.
 * Feature and ClickUpgradeSkin handle the two main buttons: they check the same conditions again,
 * take payment through Purchase, and store the result with the binding token that the payment
 * hands back. Hint links display and action, because an empty hint means that nothing but the
 * price stands between the player and the skin.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The skins of the selected ship: the player can preview, buy, merge, upgrade and equip them.</summary>
public partial class SkinController : Component
{
    public SkinSwatch[] swatches = [];
    public Text txtDamage = null!;
    public Text txtLevel = null!;
    public Text txtHint = null!;
    public Text txtSkill = null!;
    public Text txtBuy = null!;
    public Image imgFill = null!;
    public Image imgUp = null!;
    public Button btnBuy = null!;
    public Button btnRaise = null!;
    public PriceTag price = null!;
    public PriceTag priceRaise = null!;
    public GameObject power = null!;
    public GameObject maxed = null!;
    public GameObject merge = null!;

    /// <summary>The two skins that merge into the last one.</summary>
    public Image[] sources = [];

    /// <summary>
    /// 0 before the first call of <see cref="Show"/>, so that the first ship, too, starts with its equipped skin.
    /// </summary>
    int ship;

    /// <summary>The skin that is previewed, equipped or not.</summary>
    public int indexShow { get; private set; }

    protected override void Start()
    {
        btnBuy.OnClick.Set(Feature);
        btnRaise.OnClick.Set(ClickUpgradeSkin);
        for (int i = 0; i < swatches.Length; i++)
        {
            // Each handler needs its own copy. A lambda that captured i itself would see its final
            // value, swatches.Length, on every click. Swatch 0 stands for the basic look, so
            // positions and skin numbers are the same.
            int skin = i;
            swatches[i].button.OnClick.Set(() => ClickSkin(skin));
        }
    }

    /// <summary>
    /// Shows a ship's skins. For another ship than before, the preview starts with the equipped skin.
    /// </summary>
    public void Show(int number)
    {
        // The comparison needs the old ship, so the field is assigned only afterwards. Showing the
        // same ship again keeps the preview, for example after a refresh of the screen.
        if (number != ship)
            indexShow = ItemManager.GetSkinActive(number);
        ship = number;
        Refresh();
    }

    public void ClickSkin(int skin)
    {
        SoundManager.PlayClick();
        ShowSkin(skin);
    }

    /// <summary>
    /// Also used without a click, when the player comes back from the VIP screen, so it plays no
    /// sound. The name and the ship on stage change only here, not in Refresh.
    /// </summary>
    public void ShowSkin(int skin)
    {
        indexShow = skin;
        Refresh();
        UIUpgradeShip.instance?.ShowName(skin);
        HangarScreen.instance?.stage.ChangeSkin(skin);
    }

    void Refresh()
    {
        bool owned = Skins.IsOwned(ship, indexShow);
        for (int i = 0; i < swatches.Length; i++)
            swatches[i].Show(ship, i, i == indexShow, i == ItemManager.GetSkinActive(ship));
        // Skin 0 has no power levels, so its bar stays hidden although the player may own it.
        ShowPower(owned && indexShow > 0);
        // The sources appear only while the last skin is still to be merged and has a price.
        ShowSources(!owned && indexShow == Skins.Merged && Skins.Cost(ship, indexShow) != null);
        txtHint.Value = owned ? "" : Hint();
        // Skins that require stars have no skill, so the requirement takes the place of its text.
        txtSkill.Value =
            owned || Skins.MeetsRequirements(ship, indexShow)
                ? Skills.OfSkin(ship, indexShow)
                : $"★ {ItemManager.GetAllCurrentStar()}/{Skins.RequirementsOf(ship, indexShow).Stars}";
        ShowAction(owned);
    }

    /// <summary>Shows the skins that have to be merged, in grey if the player does not own them.</summary>
    void ShowSources(bool isShown)
    {
        merge.SetActive(isShown);
        if (!isShown)
            return;
        // Source i goes into image i, so MergedFrom must return at least as many skins as there
        // are images.
        for (int i = 0; i < sources.Length; i++)
        {
            int source = Skins.MergedFrom(ship)[i];
            sources[i].Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(source));
            sources[i].Effects.Grey = Skins.IsOwned(ship, source) ? 0 : 1;
        }
    }

    /// <summary>
    /// Two limits matter here: maxLevel is what the skin can reach now, and SKIN_POWER is the final
    /// cap. A skin at maxLevel but below the cap keeps its raise button, which then offers a
    /// promotion.
    /// </summary>
    void ShowPower(bool isShown)
    {
        int level = ItemManager.GetPowerSkinShip(ship, indexShow);
        int maxLevel = Skins.MaxPower(ship, indexShow);
        float damage = Skins.TotalBonus(ship, indexShow, level);
        // The text is set even if the power bar is hidden, so a skin that is not owned shows its
        // bonus too. A bonus of 0.2 reads "+20%", and 0 is replaced by a text without a number.
        txtDamage.Value =
            damage == 0
                ? Localize("hangar_own_look")
                : Localize(
                    "hangar_damage",
                    "+" + MathF.Round(100 * damage).ToString(CultureInfo.InvariantCulture) + "%"
                );
        power.SetActive(isShown);
        maxed.SetActive(isShown && level >= GameNumbers.SKIN_POWER);
        btnRaise.GameObject.SetActive(isShown && level < GameNumbers.SKIN_POWER);
        txtLevel.Value = isShown ? $"{level}<color=#8FA9CC>/{maxLevel}</color>" : "";
        if (!isShown)
            return;
        // The cast prevents integer division, which would give 0 for every level below maxLevel.
        imgFill.TweenFill((float)level / maxLevel, 0.35f);
        // Previews the bar after one more level: at level 4 of 10, imgFill goes to 0.4 and imgUp
        // to 0.5. At maxLevel the sum would exceed 1, hence the limit.
        imgUp.Fill = Math.Min(1, (level + 1f) / maxLevel);
        if (level < GameNumbers.SKIN_POWER)
            priceRaise.Show(NextCost(level, maxLevel));
    }

    /// <summary>
    /// Whether the skin is of no use until the player owns the ship. An equipped skin does count, because any ship can
    /// start a battle for gold.
    /// </summary>
    bool NeedsShip => !Ships.IsOwned(ship) && indexShow != ItemManager.GetSkinActive(ship);

    /// <summary>
    /// At level == maxLevel another level cannot be bought, so the price is that of the promotion.
    /// </summary>
    Price NextCost(int level, int maxLevel) =>
        level < maxLevel ? Skins.PowerCost(ship, indexShow, level) : Skins.Promotion(indexShow);

    /// <summary>
    /// Returns the first obstacle to getting a skin that is not owned, or "" if there is none. A
    /// skin without a price comes first, then missing merge sources, then stars and VIP level.
    /// ShowAction and Feature both test for the empty text, so a new obstacle added here also
    /// blocks the purchase.
    /// </summary>
    string Hint()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        if (Skins.Cost(ship, indexShow) == null)
            return texts.GetLocalizedValue("hangar_skin_found") + Pieces();
        if (indexShow == Skins.Merged && !Skins.MergedFrom(ship).All(source => Skins.IsOwned(ship, source)))
            return texts.GetLocalizedValue(
                "hangar_skin_merge",
                [
                    .. Skins
                        .MergedFrom(ship)
                        .Select(source => $"<color=yellow>{UIUpgradeShip.NameOf(ship, source)}</color>"),
                ]
            );
        return Skins.MeetsRequirements(ship, indexShow)
            ? ""
            : texts.GetLocalizedValue(
                "hangar_skin_demands",
                Skins.RequirementsOf(ship, indexShow).Stars,
                Skins.RequirementsOf(ship, indexShow).Vip
            );
    }

    /// <summary>
    /// Returns the number of collected pieces of a matrix skin, and the damage bonus that they already give.
    /// </summary>
    string Pieces()
    {
        // The reward's name is built from both numbers, so skin 4 of ship 3 is looked up as
        // SKIN_SHIP_34. The result is "" if no such reward exists, if it does not come in pieces
        // or if none has been collected.
        if (
            !Enum.TryParse($"SKIN_SHIP_{ship}{indexShow}", out TypeRewardAll id)
            || MatrixItem.Find(id) is not { IsInPieces: true, Collected: var collected and > 0, Needed: var needed }
        )
            return "";
        LocalizationManager texts = LocalizationManager.Instance;
        // The bonus applies only to the default skin and the first one.
        string damage =
            ItemManager.GetSkinActive(ship) > 1
                ? ""
                : " · "
                    + texts.GetLocalizedValue(
                        "hangar_damage",
                        $"+{Number(100 * Inventory.GetDamagePerPiece(ship), "0.#")}%"
                    );
        return $"\n<color=yellow>{texts.GetLocalizedValue("expert_pieces", collected, needed)}{damage}</color>";
    }

    /// <summary>
    /// The button serves two purposes. For a skin that is not owned it shows the price, and it is
    /// hidden if there is none. For an owned skin it shows whether the skin is worn, but only if
    /// the player has the ship as well.
    /// </summary>
    void ShowAction(bool owned)
    {
        bool isWorn = indexShow == ItemManager.GetSkinActive(ship);
        Price? cost = owned ? null : Skins.Cost(ship, indexShow);
        btnBuy.GameObject.SetActive(cost != null || (owned && Ships.IsOwned(ship)));
        price.GameObject.SetActive(cost != null);
        txtBuy.GameObject.SetActive(owned);
        txtBuy.Value = Localize(isWorn ? "title_inuse" : "title_equip");
        // Only the skin that is already worn disables the button. A skin with an obstacle stays
        // clickable, so that Feature can explain what is missing.
        btnBuy.Interactable = !owned || !isWorn;
        btnBuy.Dim(false);
        if (cost is { } skinPrice)
            price.Show(skinPrice, isOpen: Hint() == "");
    }

    /// <summary>Equips an owned skin. Otherwise offers to buy or merge it, or explains what is missing.</summary>
    public void Feature()
    {
        // The order of the branches matters: unmet requirements lead to the VIP dialog, while the
        // other hints are only a toast. Payment is reached only with an empty hint.
        SoundManager.PlayClick();
        if (Skins.IsOwned(ship, indexShow))
            Equip();
        else if (!Skins.MeetsRequirements(ship, indexShow))
            DialogConfirm.Instance.Show(Hint() + "\n\n" + Localize("hangar_ask_vip"), GoVip);
        else if (Hint() is { Length: > 0 } hint)
            ToastManager.instance.Show(hint);
        else if (Skins.Cost(ship, indexShow) is { } cost)
            AskToBuy(cost);
    }

    /// <summary>Opens the VIP screen. Going back from there returns to this skin.</summary>
    void GoVip()
    {
        // Copies, because the callback runs later, when the fields may have changed or belong to a
        // screen that is gone.
        int shownShip = ship;
        int shownSkin = indexShow;
        WaitScene.LoadScene("Vip");
        SceneHistory.Store(() =>
        {
            if (HangarScreen.instance is not { } hangar)
                return;
            hangar.Select(shownShip);
            hangar.uiUpgrade.ShowTab(UIUpgradeShip.SkinTab);
            // Has to come last: a call of Show for another ship would put the equipped skin back
            // into the preview.
            hangar.uiUpgrade.skins.ShowSkin(shownSkin);
        });
    }

    void Equip()
    {
        ItemManager.SetSkinActive(ship, indexShow);
        // SkinOf returns a reference, so this assignment writes straight into the stored value.
        ItemManager.SkinOf(ship) = indexShow;
        // The favourite is chosen again once the new skin has been stored.
        if (ship == FavouriteShip.Chosen)
            FavouriteShip.Choose(ship);
        HangarScreen.instance?.Refresh();
    }

    void AskToBuy(Price cost)
    {
        string question =
            indexShow == Skins.Merged
                ? Localize("hangar_ask_merge") + "\n" + Localize("hangar_price", cost.Text)
                : Localize("clan_buy_ask", UIUpgradeShip.NameOf(ship, indexShow), cost.Text);
        // A skin can be bought before its ship, so the question then starts with a warning.
        // GrantSkin runs with the token of the payment.
        Purchase.ConfirmAndPay(
            cost,
            PaymentPurpose.NewSkin,
            Ships.IsOwned(ship) ? question : Localize("rush_ship_not_owned") + "\n" + question,
            () => Skins.IsOwned(ship, indexShow),
            bindingToken => GrantSkin(cost, bindingToken)
        );
    }

    void GrantSkin(Price cost, string bindingToken)
    {
        // The first match wins. A merge counts as Merge whatever it costs, and a price with
        // neither crystals nor pieces counts as Gold.
        SkinUnlockType unlockType = cost switch
        {
            _ when indexShow == Skins.Merged => SkinUnlockType.Merge,
            { Crystals: > 0 } => SkinUnlockType.Crystal,
            { Pieces: > 0 } => SkinUnlockType.Piece,
            _ => SkinUnlockType.Gold,
        };
        Inventory.SetUnlockShipSkin($"{ship}{indexShow}", 1, unlockType, bindingToken);
        AnalyticsManager.Instance.BuySkin(ship, indexShow);
        Equip();
        // The skin is stored and equipped by now, so without a hangar only the display is skipped.
        if (HangarScreen.instance is not { } hangar)
            return;
        hangar.UpdateCP(true);
        hangar.Refresh();
        if (indexShow == Skins.Merged)
            hangar.stage.Merge();
        else
            hangar.ShowFxUnlock();
    }

    public void ClickUpgradeSkin()
    {
        // Ignores the click without a hangar or while its isUpgrade is set.
        if (HangarScreen.instance is not { isUpgrade: false } hangar)
            return;
        SoundManager.PlayClick();
        int level = ItemManager.GetPowerSkinShip(ship, indexShow);
        int maxLevel = Skins.MaxPower(ship, indexShow);
        if (level >= GameNumbers.SKIN_POWER || indexShow == 0 || !Skins.IsOwned(ship, indexShow))
            return;
        Price cost = Skins.PowerCost(ship, indexShow, level);
        // A promotion has its own dialog. Otherwise the level is paid for at once, or after a
        // confirmation if NeedsShip holds.
        if (level >= maxLevel)
            hangar.uiUpgrade.AskForPromotion(indexShow, Skins.Promotion(indexShow));
        else if (NeedsShip)
            Purchase.ConfirmAndPay(
                cost,
                PaymentPurpose.SkinPower,
                Localize("rush_ship_not_owned") + "\n" + Localize("hangar_price", cost.Text),
                () => ItemManager.GetPowerSkinShip(ship, indexShow) > level,
                token => UpgradeSkinSuccess(hangar, token)
            );
        else if (Purchase.TryPay(cost, PaymentPurpose.SkinPower) is { } bindingToken)
            UpgradeSkinSuccess(hangar, bindingToken);
    }

    void UpgradeSkinSuccess(HangarScreen hangar, string bindingToken)
    {
        // The level is raised before it is read again, so the profile and the hangar receive the
        // new one.
        ItemManager.AddPowerSkinShip(ship, indexShow);
        ItemManager.UpdatePowerSkin();
        int level = ItemManager.GetPowerSkinShip(ship, indexShow);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUpgradeShipSkin((ShipType)ship, indexShow, level, bindingToken);
        hangar.AfterUpgrade(level > GameNumbers.PROMOTION_SKIN_POWER);
    }
}
