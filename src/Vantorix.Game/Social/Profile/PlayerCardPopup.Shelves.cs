namespace Vantorix.Game;

// The player's collection. On the player's own card, a tap selects the favourite ship or the wings.
public sealed partial class PlayerCardPopup
{
    static readonly string[] RarityFrames = ["ui/frame-common", "ui/frame-rare", "ui/frame-epic", "ui/frame-legend"];

    CollectionShelf shipShelf = null!;
    CollectionShelf pilotShelf = null!;
    CollectionShelf droneShelf = null!;
    CollectionShelf wingShelf = null!;
    CollectionShelf talentShelf = null!;
    CollectionShelf expertItemShelf = null!;

    void BuildShelves()
    {
        if (shipShelf.IsAlive())
            return;
        shipShelf = CollectionShelf.Create("Ships", "profile_ships", Shelves);
        pilotShelf = CollectionShelf.Create("Pilots", "pilot_title", Shelves);
        droneShelf = CollectionShelf.Create("Drones", "hangar_tab_drones", Shelves);
        wingShelf = CollectionShelf.Create("Wings", "profile_wings", Shelves);
        talentShelf = CollectionShelf.Create("Talents", "talent_title", Shelves);
        expertItemShelf = CollectionShelf.Create("Experts", "expert_title", Shelves);
    }

    void FillShelves()
    {
        int favourite = isOwnCard ? FavouriteShip.Shown.Ship : PlayerLooks.ShownShip(user).Ship;
        shipShelf.Fill([.. NumbersFromOne(GameNumbers.ShipCount).Select(ship => ShipItem(ship, ship == favourite))]);
        (int Pilot, int Level)[] seats =
        [
            (user.Captain, user.CaptainLevel),
            (user.FirstCoPilot, 0),
            (user.SecondCoPilot, 0),
        ];
        pilotShelf.Fill([
            .. seats.Where(static seat => seat.Pilot > 0).Select(seat => PilotItem(seat.Pilot, seat.Level)),
        ]);
        droneShelf.Fill(EmptyIfNoneOwned([.. NumbersFromOne(GameNumbers.DroneCount).Select(DroneItem)]));
        wingShelf.Fill(isOwnCard ? [.. NumbersFromOne(GameNumbers.WingCount).Select(WingItem)] : []);
        ShowMatchWingsButton();
        talentShelf.Fill(EmptyIfNoneOwned([.. Enumerable.Range(0, GameNumbers.TalentCount).Select(TalentItem)]));
        expertItemShelf.Fill(EmptyIfNoneOwned([.. PlayerState.DrawableExpertItems.Select(ExpertItem)]));
    }

    static IEnumerable<int> NumbersFromOne(int count) => Enumerable.Range(1, count);

    /// <summary>
    /// Returns an empty list if the player owns none of the items, because a section of greyed-out items says nothing
    /// about a player.
    /// </summary>
    static IReadOnlyList<CollectionItem> EmptyIfNoneOwned(List<CollectionItem> items) =>
        items.Exists(static item => item.IsOwned) ? items : [];

    CollectionItem ShipItem(int ship, bool isFavourite)
    {
        int look = PlayerLooks.LookOfShip(user, ship);
        int stage = user.EvolveLevels.ElementAtOrDefault(ship - 1);
        Sprite picture = Sprite.Load(ShipLooks.SpriteOf(ship), PlayerLooks.PaletteOf(look));
        return new(
            picture,
            look > 0,
            isOwnCard && look > 0 ? () => ChooseFavourite(ship) : () => ItemInfoPopup.Show(ItemInfo.Ship(ship), picture)
        )
        {
            IsChosen = isFavourite,
            Caption = look > 0 ? Stars(stage) : "",
        };
    }

    static string Stars(int count) => new('★', Math.Clamp(count, 0, 3));

    void ChooseFavourite(int ship)
    {
        FavouriteShip.Choose(ship);
        RefreshOwnCard();
    }

    CollectionItem WingItem(int wing)
    {
        bool isOwned = PlayerState.GetWingOwned(wing) == 1;
        Sprite picture = Sprite.Load($"wings/wing-{wing:00}");
        return new(picture, isOwned, isOwned ? () => EquipWings(wing) : () => PreviewWings(wing, picture))
        {
            IsChosen = wing == PlayerState.GetEquippedWing(),
            Caption = isOwned ? Stars(PlayerState.GetWingStars(wing)) : "",
        };
    }

    void EquipWings(int wing)
    {
        PlayerState.SetEquippedWing(wing);
        SaveData.Save(false);
        ToastManager.Instance.Show(ItemInfo.Wing(wing).About);
        RefreshOwnCard();
    }

    /// <summary>
    /// Previews wings that the player does not own, until the next tap on others. The button hidden here only applies
    /// to owned wings.
    /// </summary>
    void PreviewWings(int wing, Sprite picture)
    {
        ShowWings(wing);
        UseWingsInMatchesButton.GameObject.SetActive(false);
        ItemInfoPopup.ShowBelow(ItemInfo.Wing(wing) with { Kind = FestivalCosmetics.WingSourceText(wing) }, picture);
    }

    /// <summary>
    /// A player with more than one pair of wings can choose separately whether to use them in matches.
    /// </summary>
    void ShowMatchWingsButton()
    {
        UseWingsInMatchesButton.GameObject.SetActive(
            isOwnCard && PlayerState.CountOwnedWings() > 1 && HomeEntries.NextCampaignLevel >= GameState.PvpUnlockLevel
        );
        bool isUsed = PlayerState.GetPvpWing() == PlayerState.GetEquippedWing();
        UseWingsInMatchesText.Key = isUsed ? "hangar_matches_on" : "hangar_matches_off";
        UseWingsInMatchesText.Color = isUsed ? Color.FromHex("#7DF0A0") : Color.White;
    }

    void ClickUseWingsInMatches()
    {
        int wing = PlayerState.GetEquippedWing();
        PlayerState.SetPvpWing(PlayerState.GetPvpWing() == wing ? 0 : wing);
        SaveData.Save(false);
        ShowMatchWingsButton();
    }

    CollectionItem DroneItem(int drone)
    {
        int skin = user.DroneSkins.ElementAtOrDefault(drone - 1);
        Sprite picture = Sprite.Load($"drones/drone-{drone:00}", ShipLooks.PaletteOf(skin));
        return new(
            picture,
            PlayerLooks.HasDrone(user, drone),
            () => ItemInfoPopup.Show(ItemInfo.Drone(drone, skin), picture)
        );
    }

    /// <summary>
    /// A public profile contains the level of the first pilot only. For the others, a tap just shows a description.
    /// </summary>
    CollectionItem PilotItem(int pilot, int level)
    {
        if (isOwnCard)
            level = PilotManager.LevelOf(pilot);
        return new(
            PilotBook.Portrait(pilot),
            true,
            level > 0
                ? () => PilotDetailsPopup.Instance.Show(pilot, false, level)
                : () => ItemInfoPopup.Show(PilotManager.RewardOf(pilot))
        )
        {
            Caption = level > 0 ? Localize("hangar_lv", level) : "",
        };
    }

    CollectionItem TalentItem(int number)
    {
        Talent talent = Talent.Of(number);
        int level = Math.Clamp(user.TalentLevels.ElementAtOrDefault(number), 0, talent.MaxLevel);
        return new(
            Sprite.Load($"icons/{talent.Icon}"),
            level > 0,
            () => ItemInfoPopup.Show(RewardType.TALENT_SUPER + number)
        )
        {
            FrameSprite = TalentButton.FrameOf(talent, level),
            Caption = level > 0 ? Localize("hangar_lv", level) : "",
        };
    }

    /// <summary>The profile lists them in this order, each as its rarity plus 1, or 0 if it is missing.</summary>
    CollectionItem ExpertItem(ExpertItemId kind, int index)
    {
        int rarity = user.ExpertItems.ElementAtOrDefault(index) - 1;
        return new(
            ExpertItemCatalog.InfoOf(kind)?.Icon,
            rarity >= 0,
            () => ItemInfoPopup.Show(PlayerState.RewardOfExpertItem(kind))
        )
        {
            FrameSprite = RarityFrames[Math.Clamp(rarity, 0, 3)],
        };
    }

    /// <summary>Updates the player's own card after a change.</summary>
    void RefreshOwnCard()
    {
        if (!this.IsAlive())
            return;
        user = OwnProfile.Create();
        StartupRequests.SendProfileIfChanged();
        AvatarImage.Sprite = Avatars.PictureOf(Avatars.OwnAvatar);
        ShowIdentity();
        ShowShip();
        FillShelves();
        HomeShip.Rebuild();
    }
}
