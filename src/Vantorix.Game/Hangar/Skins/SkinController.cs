using System.Globalization;

namespace Vantorix.Game;

/// <summary>The looks of the shown ship: they are tried on, bought, merged, raised and worn.</summary>
public partial class SkinController : Component
{
    public SkinSwatch[] swatches = [];
    public Text txtDamage = null!, txtLevel = null!, txtHint = null!, txtSkill = null!, txtBuy = null!;
    public Image imgFill = null!, imgUp = null!;
    public Button btnBuy = null!, btnRaise = null!;
    public PriceTag price = null!, priceRaise = null!;
    public GameObject power = null!, maxed = null!, merge = null!;

    /// <summary>The two looks that become the last one.</summary>
    public Image[] sources = [];

    /// <summary>None yet: the first one, too, begins with the look that it wears.</summary>
    int ship;

    /// <summary>The skin on show.</summary>
    public int indexShow { get; private set; }

    internal static int Worn(int ship) => MGEncryptedData.GetInt("SkinActive" + ship);

    protected override void Start()
    {
        btnBuy.OnClick.Set(Feature);
        btnRaise.OnClick.Set(ClickUpgradeSkin);
        for (int i = 0; i < swatches.Length; i++)
        {
            int skin = i;
            swatches[i].button.OnClick.Set(() => ClickSkin(skin));
        }
    }

    /// <summary>Another ship begins with the look that it wears.</summary>
    public void Show(int number)
    {
        if (number != ship)
            indexShow = Worn(number);
        ship = number;
        Refresh();
    }

    public void ClickSkin(int skin)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ShowSkin(skin);
    }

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
            swatches[i].Show(ship, i, i == indexShow, i == Worn(ship));
        ShowPower(owned && indexShow > 0);
        ShowSources(!owned && indexShow == Skins.Merged && Skins.Cost(ship, indexShow) != null);
        txtHint.Value = owned ? "" : Hint();
        // What asks for stars has no skill of its own.
        txtSkill.Value = owned || Skins.MeetsDemands(ship, indexShow) ? Skills.OfSkin(ship, indexShow) : $"★ {ItemManager.GetAllCurrentStar()}/{Skins.Demands(ship, indexShow).Stars}";
        ShowAction(owned);
    }

    /// <summary>Grey is what the player lacks.</summary>
    void ShowSources(bool on)
    {
        merge.SetActive(on);
        for (int i = 0; on && i < sources.Length; i++)
        {
            int source = Skins.MergedFrom(ship)[i];
            sources[i].Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(source));
            sources[i].Effects.Grey = Skins.IsOwned(ship, source) ? 0 : 1;
        }
    }

    void ShowPower(bool on)
    {
        int level = ItemManager.GetPowerSkinShip(ship, indexShow), most = Skins.MostPower(ship, indexShow);
        float damage = Skins.WholeBonus(ship, indexShow, level);
        txtDamage.Value = damage == 0 ? Say("hangar_own_look")
            : Say("hangar_damage", "+" + MathF.Round(100 * damage).ToString(CultureInfo.InvariantCulture) + "%");
        power.SetActive(on);
        maxed.SetActive(on && level >= GameNumbers.SKIN_POWER);
        btnRaise.GameObject.SetActive(on && level < GameNumbers.SKIN_POWER);
        txtLevel.Value = on ? $"{level}<color=#8FA9CC>/{most}</color>" : "";
        if (!on)
            return;
        imgFill.TweenFill((float)level / most, 0.35f);
        imgUp.Fill = Math.Min(1, (level + 1f) / most);
        if (level < GameNumbers.SKIN_POWER)
            priceRaise.Show(NextCost(level, most));
    }

    /// <summary>What was won can come long before its ship, and cannot be worn until then. What was bought is, for a ship that begins a battle for gold.</summary>
    bool WaitsForShip => !Ships.IsOwned(ship) && indexShow != Worn(ship);

    Price NextCost(int level, int most) => level < most ? Skins.PowerCost(ship, indexShow, level) : Skins.Promotion(indexShow);

    string Hint()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        if (Skins.Cost(ship, indexShow) == null)
            return texts.GetLocalizedValue("hangar_skin_found") + Pieces();
        if (indexShow == Skins.Merged && !Skins.MergedFrom(ship).All(source => Skins.IsOwned(ship, source)))
            return texts.GetLocalizedValue("hangar_skin_merge", [.. Skins.MergedFrom(ship).Select(source => $"<color=yellow>{UIUpgradeShip.NameOf(ship, source)}</color>")]);
        return Skins.MeetsDemands(ship, indexShow) ? "" : texts.GetLocalizedValue("hangar_skin_demands", Skins.Demands(ship, indexShow).Stars, Skins.Demands(ship, indexShow).Vip);
    }

    /// <summary>How much of a skin from the matrix is there, and what those pieces already do for the ship.</summary>
    string Pieces()
    {
        if (!Enum.TryParse($"SKIN_SHIP_{ship}{indexShow}", out TypeRewardAll id) || MatrixItem.Find(id) is not { IsInPieces: true, Collected: var collected and > 0, Needed: var needed })
            return "";
        LocalizationManager texts = LocalizationManager.Instance;
        // Only in the own look and the first skin.
        string damage = Worn(ship) > 1 ? "" : " · " + texts.GetLocalizedValue("hangar_damage", $"+{Number(100 * Inventory.GetDamagePerPiece(ship), "0.#")}%");
        return $"\n<color=yellow>{texts.GetLocalizedValue("expert_pieces", collected, needed)}{damage}</color>";
    }

    void ShowAction(bool owned)
    {
        bool isWorn = indexShow == Worn(ship);
        Price? cost = owned ? null : Skins.Cost(ship, indexShow);
        btnBuy.GameObject.SetActive(cost != null || (owned && Ships.IsOwned(ship)));
        price.GameObject.SetActive(cost != null);
        txtBuy.GameObject.SetActive(owned);
        txtBuy.Value = Say(isWorn ? "title_inuse" : "title_equip");
        btnBuy.Interactable = !owned || !isWorn;
        btnBuy.Dim(false);
        if (cost is { } wanted)
            price.Show(wanted, isOpen: Hint() == "");
    }

    /// <summary>The one button: wear what is owned, buy or merge what is not.</summary>
    public void Feature()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (Skins.IsOwned(ship, indexShow))
            Equip();
        else if (!Skins.MeetsDemands(ship, indexShow))
            DialogConfirm.Instance.Show(Hint() + "\n\n" + Say("hangar_ask_vip"), GoVip);
        else if (Hint() is { Length: > 0 } hint)
            ToastManager.instance.Show(hint);
        else if (Skins.Cost(ship, indexShow) is { } cost)
            AskToBuy(cost);
    }

    /// <summary>Who comes back from there finds the same look.</summary>
    void GoVip()
    {
        (int asked, int skin) = (ship, indexShow);
        WaitScene.LoadScene("Vip");
        WayBack.Keep(() =>
        {
            if (HangarScreen.instance is not { } hub)
                return;
            hub.Select(asked);
            hub.uiUpgrade.ShowTab(UIUpgradeShip.SkinTab);
            hub.uiUpgrade.skins.ShowSkin(skin);
        });
    }

    void Equip()
    {
        MGEncryptedData.SetInt("SkinActive" + ship, indexShow);
        ItemManager.SkinOf(ship) = indexShow;
        if (ship == FavouriteShip.Chosen)
            FavouriteShip.Choose(ship);
        HangarScreen.instance?.Refresh();
    }

    void AskToBuy(Price cost)
    {
        string question = indexShow == Skins.Merged ? Say("hangar_ask_merge") + "\n" + Say("hangar_price", cost.Words) : Say("clan_buy_ask", UIUpgradeShip.NameOf(ship, indexShow), cost.Words);
        Purchase.Ask(cost, Spending.NewSkin, Ships.IsOwned(ship) ? question : Say("rush_ship_not_owned") + "\n" + question, () => Skins.IsOwned(ship, indexShow), bindingToken => Take(cost, bindingToken));
    }

    void Take(Price cost, string bindingToken)
    {
        SkinUnlockType how = indexShow == Skins.Merged ? SkinUnlockType.Merge : cost.Crystals > 0 ? SkinUnlockType.Crystal : cost.Pieces > 0 ? SkinUnlockType.Piece : SkinUnlockType.Gold;
        Inventory.SetUnlockShipSkin($"{ship}{indexShow}", 1, how, bindingToken);
        AnalyticsManager.Instance.BuySkin(ship, indexShow);
        Equip();
        if (HangarScreen.instance is not { } hub)
            return;
        hub.UpdateCP(true);
        hub.Refresh();
        if (indexShow == Skins.Merged)
            hub.stage.Merge();
        else
            hub.ShowFxUnlock();
    }

    public void ClickUpgradeSkin()
    {
        if (HangarScreen.instance is not { isUpgrade: false } hub)
            return;
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        int level = ItemManager.GetPowerSkinShip(ship, indexShow), most = Skins.MostPower(ship, indexShow);
        if (level >= GameNumbers.SKIN_POWER || indexShow == 0 || !Skins.IsOwned(ship, indexShow))
            return;
        Price cost = Skins.PowerCost(ship, indexShow, level);
        if (level >= most)
            hub.uiUpgrade.AskForPromotion(indexShow, Skins.Promotion(indexShow));
        else if (WaitsForShip)
            Purchase.Ask(cost, Spending.SkinPower, Say("rush_ship_not_owned") + "\n" + Say("hangar_price", cost.Words), () => ItemManager.GetPowerSkinShip(ship, indexShow) > level, token => UpgradeSkinSuccess(hub, token));
        else if (Purchase.TryPay(cost, Spending.SkinPower) is { } bindingToken)
            UpgradeSkinSuccess(hub, bindingToken);
    }

    void UpgradeSkinSuccess(HangarScreen hub, string bindingToken)
    {
        ItemManager.AddPowerSkinShip(ship, indexShow);
        ItemManager.UpdatePowerSkin();
        int level = ItemManager.GetPowerSkinShip(ship, indexShow);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUpgradeShipSkin((ShipType)ship, indexShow, level, bindingToken);
        hub.AfterUpgrade(level > GameNumbers.PROMOTION_SKIN_POWER);
    }
}
