namespace Vantorix.Game;

// The player's collection. On the player's own card, a tap selects the favourite ship or the wings.
public sealed partial class UIPlayerCard
{
    static readonly string[] RarityFrames = ["ui/frame-common", "ui/frame-rare", "ui/frame-epic", "ui/frame-legend"];

    ProfileShelf ships = null!;
    ProfileShelf pilots = null!;
    ProfileShelf drones = null!;
    ProfileShelf wingShelf = null!;
    ProfileShelf talents = null!;
    ProfileShelf experts = null!;

    void BuildShelves()
    {
        if (ships.IsAlive())
            return;
        ships = ProfileShelf.Create("Ships", "profile_ships", shelves);
        pilots = ProfileShelf.Create("Pilots", "pilot_title", shelves);
        drones = ProfileShelf.Create("Drones", "hangar_tab_drones", shelves);
        wingShelf = ProfileShelf.Create("Wings", "profile_wings", shelves);
        talents = ProfileShelf.Create("Talents", "talent_title", shelves);
        experts = ProfileShelf.Create("Experts", "expert_title", shelves);
    }

    void FillShelves()
    {
        int favourite = isUser ? FavouriteShip.Shown.Ship : PlayerLooks.ShownShip(user).Ship;
        ships.Fill([.. Numbers(GameNumbers.MAX_SHIP).Select(ship => Ship(ship, ship == favourite))]);
        (int Pilot, int Level)[] seats = [(user.pu, user.pl), (user.pu1, 0), (user.pu2, 0)];
        pilots.Fill([.. seats.Where(static seat => seat.Pilot > 0).Select(seat => Pilot(seat.Pilot, seat.Level))]);
        drones.Fill(EmptyIfNoneOwned([.. Numbers(GameNumbers.MAX_DRONE).Select(Drone)]));
        wingShelf.Fill(isUser ? [.. Numbers(GameNumbers.MAX_WING).Select(Wing)] : []);
        ShowWingOfMatches();
        talents.Fill(EmptyIfNoneOwned([.. Enumerable.Range(0, GameNumbers.MAX_TALENT).Select(TalentItem)]));
        experts.Fill(EmptyIfNoneOwned([.. ItemManager.ReadyExpertItems.Select(Expert)]));
    }

    static IEnumerable<int> Numbers(int count) => Enumerable.Range(1, count);

    /// <summary>
    /// Returns an empty list if the player owns none of the items, because a section of greyed-out items says nothing
    /// about a player.
    /// </summary>
    static IReadOnlyList<ProfileItem> EmptyIfNoneOwned(List<ProfileItem> items) =>
        items.Exists(static item => item.IsOwned) ? items : [];

    ProfileItem Ship(int ship, bool isFavourite)
    {
        int look = PlayerLooks.LookOfShip(user, ship);
        int stage = user.listEvolve.ElementAtOrDefault(ship - 1);
        Sprite picture = Sprite.Load(ShipLooks.SpriteOf(ship), PlayerLooks.PaletteOf(look));
        return new(
            picture,
            look > 0,
            isUser && look > 0 ? () => ChooseFavourite(ship) : () => UIItemInfo.Show(ItemInfo.Ship(ship), picture)
        )
        {
            IsChosen = isFavourite,
            Words = look > 0 ? Stars(stage) : "",
        };
    }

    static string Stars(int count) => new('★', Math.Clamp(count, 0, 3));

    void ChooseFavourite(int ship)
    {
        FavouriteShip.Choose(ship);
        RefreshOwnCard();
    }

    ProfileItem Wing(int wing)
    {
        bool isOwned = ItemManager.GetSuperWing(wing) == 1;
        Sprite picture = Sprite.Load($"wings/wing-{wing:00}");
        return new(picture, isOwned, isOwned ? () => EquipWings(wing) : () => PreviewWings(wing, picture))
        {
            IsChosen = wing == ItemManager.GetSuperWingUsing(),
            Words = isOwned ? Stars(ItemManager.GetSuperWingStar(wing)) : "",
        };
    }

    void EquipWings(int wing)
    {
        ItemManager.SetSuperWingUsing(wing);
        MGEncryptedData.Save(false);
        ToastManager.instance.Show(ItemInfo.Wing(wing).About);
        RefreshOwnCard();
    }

    /// <summary>
    /// Previews wings that the player does not own, until the next tap on others. The button hidden here only applies
    /// to owned wings.
    /// </summary>
    void PreviewWings(int wing, Sprite picture)
    {
        ShowWings(wing);
        btnUseWingPvP.GameObject.SetActive(false);
        UIItemInfo.ShowBelow(ItemInfo.Wing(wing) with { Kind = FestivalCosmetics.WingSourceText(wing) }, picture);
    }

    /// <summary>
    /// A player with more than one pair of wings can choose separately whether to use them in matches.
    /// </summary>
    void ShowWingOfMatches()
    {
        btnUseWingPvP.GameObject.SetActive(
            isUser && ItemManager.GetMaxWing() > 1 && HomeEntries.Level >= GAMESTATE.LEVEL_PVP_UNLOCK
        );
        bool isUsed = ItemManager.GetWingUsePvP() == ItemManager.GetSuperWingUsing();
        txtUseWingPvP.Key = isUsed ? "hangar_matches_on" : "hangar_matches_off";
        txtUseWingPvP.Color = isUsed ? Color.Hex("#7DF0A0") : Color.White;
    }

    void ClickUseWingPvP()
    {
        int wing = ItemManager.GetSuperWingUsing();
        ItemManager.SetWingUsePvP(ItemManager.GetWingUsePvP() == wing ? 0 : wing);
        MGEncryptedData.Save(false);
        ShowWingOfMatches();
    }

    ProfileItem Drone(int drone)
    {
        int skin = user.listDroneSkin.ElementAtOrDefault(drone - 1);
        Sprite picture = Sprite.Load($"drones/drone-{drone:00}", ShipLooks.PaletteOf(skin));
        return new(
            picture,
            PlayerLooks.HasDrone(user, drone),
            () => UIItemInfo.Show(ItemInfo.Drone(drone, skin), picture)
        );
    }

    /// <summary>
    /// A public profile contains the level of the first pilot only. For the others, a tap just shows a description.
    /// </summary>
    ProfileItem Pilot(int pilot, int level)
    {
        if (isUser)
            level = PilotManager.GetPilotLevel(pilot);
        return new(
            PilotBook.Portrait(pilot),
            true,
            level > 0
                ? () => UIPilotInfo.Instance.Show(pilot, false, level)
                : () => UIItemInfo.Show(PilotManager.GetTypeRewardPilot(pilot))
        )
        {
            Words = level > 0 ? Localize("hangar_lv", level) : "",
        };
    }

    ProfileItem TalentItem(int number)
    {
        Talent talent = Talent.Of(number);
        int level = Math.Clamp(user.listTalentLevel.ElementAtOrDefault(number), 0, talent.TopLevel);
        return new(
            Sprite.Load($"icons/{talent.Icon}"),
            level > 0,
            () => UIItemInfo.Show(TypeRewardAll.TALENT_SUPER + number)
        )
        {
            Frame = UITalentItem.FrameOf(talent, level),
            Words = level > 0 ? Localize("hangar_lv", level) : "",
        };
    }

    /// <summary>The profile lists them in this order, each as its rarity plus 1, or 0 if it is missing.</summary>
    ProfileItem Expert(ExpertItemId kind, int index)
    {
        int rarity = user.listExpertItem.ElementAtOrDefault(index) - 1;
        return new(
            MGExpertItemManager.InfoOf(kind)?.icon,
            rarity >= 0,
            () => UIItemInfo.Show(ItemManager.GetTypeRewardExpert(kind))
        )
        {
            Frame = RarityFrames[Math.Clamp(rarity, 0, 3)],
        };
    }

    /// <summary>Updates the player's own card after a change.</summary>
    void RefreshOwnCard()
    {
        if (!this.IsAlive())
            return;
        user = OwnProfile.Create();
        ServerStartup.SendProfileIfChanged();
        imgAvatar.Sprite = Avatars.Picture(Avatars.Own);
        ShowIdentity();
        ShowShip();
        FillShelves();
        HomeShip.Rebuild();
    }
}
