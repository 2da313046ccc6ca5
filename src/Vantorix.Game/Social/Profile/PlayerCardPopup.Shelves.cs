namespace Vantorix.Game;

// The shelves with a player's collection. On the player's own card, a tap on a ship makes it the favourite, and a tap
// on wings equips them. All other taps show information about the item.
public sealed partial class PlayerCardPopup
{
    /// <summary>Passed for a pilot whose level the profile does not contain.</summary>
    const int UnknownLevel = 0;

    static readonly string[] RarityFrames = ["ui/frame-common", "ui/frame-rare", "ui/frame-epic", "ui/frame-legend"];

    CollectionShelf shipShelf = null!;
    CollectionShelf pilotShelf = null!;
    CollectionShelf droneShelf = null!;
    CollectionShelf wingShelf = null!;
    CollectionShelf talentShelf = null!;
    CollectionShelf expertItemShelf = null!;

    void BuildShelves()
    {
        if (shipShelf.Exists())
            return;
        shipShelf = CollectionShelf.Create("Ships", "profile_ships", Shelves);
        pilotShelf = CollectionShelf.Create("Pilots", "pilot_title", Shelves);
        droneShelf = CollectionShelf.Create("Drones", "hangar_tab_drones", Shelves);
        wingShelf = CollectionShelf.Create("Wings", "profile_wings", Shelves);
        talentShelf = CollectionShelf.Create("Talents", "talent_title", Shelves);
        expertItemShelf = CollectionShelf.Create("ExpertItems", "expert_title", Shelves);
    }

    void FillShelves()
    {
        int favourite = ShownShip.Ship;
        shipShelf.Fill([
            .. GetNumbersUpTo(GameNumbers.ShipCount).Select(ship => CreateShipItem(ship, ship == favourite)),
        ]);
        pilotShelf.Fill([.. CreatePilotItems()]);
        droneShelf.Fill(HideIfNoneOwned([.. GetNumbersUpTo(GameNumbers.DroneCount).Select(CreateDroneItem)]));
        // The profiles of others do not contain which wings they own.
        wingShelf.Fill(isOwnCard ? [.. GetNumbersUpTo(GameNumbers.WingCount).Select(CreateWingItem)] : []);
        ShowUseWingsInMatchesButton();
        talentShelf.Fill(HideIfNoneOwned([.. Talent.All.Select(CreateTalentItem)]));
        expertItemShelf.Fill(HideIfNoneOwned([.. ExpertItemRewards.All.Select(CreateExpertItem)]));
    }

    static IEnumerable<int> GetNumbersUpTo(int count) => Enumerable.Range(1, count);

    /// <summary>
    /// Returns an empty list if the player owns none of the items, because a shelf full of greyed-out items says
    /// nothing about a player.
    /// </summary>
    static IReadOnlyList<CollectionItem> HideIfNoneOwned(List<CollectionItem> items) =>
        items.Exists(static item => item.IsOwned) ? items : [];

    CollectionItem CreateShipItem(int ship, bool isFavourite)
    {
        bool isOwned = PlayerLooks.HasShip(shownPlayer, ship);
        int evolveStage = PlayerLooks.GetEvolveStage(shownPlayer, ship);
        Sprite picture = Sprite.Load(ShipLooks.GetSpriteName(ship), PlayerLooks.GetShipPalette(shownPlayer, ship));
        Action onClick =
            isOwnCard && isOwned
                ? () => ChooseFavourite(ship)
                : () => ItemInfoPopup.Show(ItemInfo.OfShip(ship), picture);
        return new(picture, isOwned, onClick)
        {
            IsChosen = isFavourite,
            Caption = isOwned ? FormatStars(evolveStage) : "",
        };
    }

    static string FormatStars(int count) => new('★', Math.Clamp(count, 0, 3));

    void ChooseFavourite(int ship)
    {
        FavouriteShip.Choose(ship);
        RefreshOwnCard();
    }

    CollectionItem CreateWingItem(int wing)
    {
        bool isOwned = PlayerHangar.IsWingOwned(wing);
        Sprite picture = Sprite.Load($"wings/wing-{wing:00}");
        Action onClick = isOwned ? () => EquipWings(wing) : () => PreviewWings(wing, picture);
        return new(picture, isOwned, onClick)
        {
            IsChosen = wing == EquippedLooks.GetWing(),
            Caption = isOwned ? FormatStars(PlayerHangar.GetWingStars(wing)) : "",
        };
    }

    void EquipWings(int wing)
    {
        EquippedLooks.SetWing(wing);
        SaveData.Save();
        ToastManager.Instance.Show(ItemInfo.OfWing(wing).Description);
        RefreshOwnCard();
    }

    /// <summary>Shows wings that the player does not own on the ship, until the player taps on other wings.</summary>
    void PreviewWings(int wing, Sprite picture)
    {
        ShowWings(wing);
        // The button would apply to the equipped wings, not to those on screen.
        UseWingsInMatchesButton.GameObject.SetActive(false);
        ItemInfoPopup.ShowBelow(
            ItemInfo.OfWing(wing) with
            {
                Type = FestivalCosmetics.GetWingSourceText(wing),
            },
            picture
        );
    }

    /// <summary>
    /// Shows whether the equipped wings are those for matches, too. Only a player with more than one pair of wings can
    /// choose others for them.
    /// </summary>
    void ShowUseWingsInMatchesButton()
    {
        UseWingsInMatchesButton.GameObject.SetActive(
            isOwnCard
                && PlayerHangar.CountOwnedWings() > 1
                && HomeEntries.HighestOpenLevel >= GameRelease.PvpUnlockLevel
        );
        bool isUsed = EquippedLooks.GetMatchWing() == EquippedLooks.GetWing();
        UseWingsInMatchesText.Key = isUsed ? "hangar_matches_on" : "hangar_matches_off";
        UseWingsInMatchesText.Color = isUsed ? Color.FromHex("#7DF0A0") : Color.White;
    }

    void ClickUseWingsInMatches()
    {
        SoundManager.PlayClick();
        int wing = EquippedLooks.GetWing();
        EquippedLooks.SetMatchWing(EquippedLooks.GetMatchWing() == wing ? 0 : wing);
        SaveData.Save();
        ShowUseWingsInMatchesButton();
    }

    CollectionItem CreateDroneItem(int drone)
    {
        int skin = shownPlayer.DroneSkins.ElementAtOrDefault(drone - 1);
        Sprite picture = Sprite.Load($"drones/drone-{drone:00}", ShipLooks.GetPalette(skin));
        return new(
            picture,
            PlayerLooks.HasDrone(shownPlayer, drone),
            () => ItemInfoPopup.Show(ItemInfo.OfDrone(drone, skin), picture)
        );
    }

    IEnumerable<CollectionItem> CreatePilotItems()
    {
        if (shownPlayer.Captain > 0)
            yield return CreatePilotItem(shownPlayer.Captain, shownPlayer.CaptainLevel);
        if (shownPlayer.FirstCoPilot > 0)
            yield return CreatePilotItem(shownPlayer.FirstCoPilot, UnknownLevel);
        if (shownPlayer.SecondCoPilot > 0)
            yield return CreatePilotItem(shownPlayer.SecondCoPilot, UnknownLevel);
    }

    /// <summary>If the level is unknown, a tap only shows a description of the pilot.</summary>
    CollectionItem CreatePilotItem(int pilot, int levelInProfile)
    {
        int level = isOwnCard ? PilotManager.GetLevel(pilot) : levelInProfile;
        bool isLevelKnown = level > UnknownLevel;
        Action onClick = isLevelKnown
            ? () => PilotDetailsPopup.Instance.ShowOtherPlayersPilot(pilot, level)
            : () => ItemInfoPopup.Show(NumberedRewards.FindPilot(pilot));
        string caption = isLevelKnown ? Localize("level_number_short", level) : "";
        return new(PilotBook.LoadPortrait(pilot), true, onClick) { Caption = caption };
    }

    CollectionItem CreateTalentItem(Talent talent)
    {
        int level = Math.Clamp(shownPlayer.TalentLevels.ElementAtOrDefault((int)talent.Id), 0, talent.MaxLevel);
        return new(talent.LoadIcon(), level > 0, () => ItemInfoPopup.Show(talent.Reward))
        {
            FrameSprite = TalentButton.GetFrameSprite(talent, level),
            Caption = level > 0 ? Localize("level_number_short", level) : "",
        };
    }

    /// <param name="index">Place of the item in the profile, which has them all in the same order.</param>
    CollectionItem CreateExpertItem(ExpertItemId item, int index)
    {
        // The profile contains the rarity plus 1, or 0 if the player does not own the item.
        int rarity = shownPlayer.ExpertItems.ElementAtOrDefault(index) - 1;
        return new(
            ExpertItemCatalog.FindInfo(item)?.Icon,
            rarity >= 0,
            () => ItemInfoPopup.Show(ExpertItemRewards.GetReward(item))
        )
        {
            FrameSprite = RarityFrames[Math.Clamp(rarity, 0, RarityFrames.Length - 1)],
        };
    }

    /// <summary>Updates the player's own card after a change.</summary>
    void RefreshOwnCard()
    {
        if (!this.Exists())
            return;
        shownPlayer = OwnProfile.Create();
        StartupRequests.SendProfileIfChanged();
        AvatarImage.Sprite = Avatars.GetPicture(Avatars.ChosenAvatar);
        ShowIdentity();
        ShowShip();
        FillShelves();
        HomeShip.RebuildIfShown();
    }
}
