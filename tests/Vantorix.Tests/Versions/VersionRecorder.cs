/*
 * Plays one scripted evening and hands the server's folder to a version as its recorded data.
 * Record sets up the server, the community and the clan leader, lets Play act as the player, and
 * then collects the result. Play fills the local progress first, signs in, joins the clan and
 * flies, and disconnects before others send their last messages and gifts. Most calls act on
 * static game state, so their order matters.
 */
namespace Vantorix.Tests;

/// <summary>
/// Makes the files of a new version. A player who has come far, and has used almost everything, spends an evening on a
/// server with others. He closes the window in the middle of an endless run.
/// </summary>
sealed class VersionRecorder(OnlineEvening evening, OnlineCommunity community)
{
    /// <summary>
    /// Used both for the progress of the player and for the campaign level in the request to join
    /// the clan, so that the two agree.
    /// </summary>
    const int Level = 120;

    public static void Record(EarlierVersion version)
    {
        using OnlineEvening evening = new();
        OnlineCommunity community = new(evening);
        // The leader must exist before Play starts, because JoinClan looks up the clan under this
        // name.
        community.Create(EarlierVersion.ClanLeader, hasGifts: false);
        new VersionRecorder(evening, community).Play();
        // The server stands still while its folder is added, so it cannot change files meanwhile.
        // It runs again before the evening is disposed at the end of the method.
        evening.Server.Stop();
        version.Add(SavedValues.Folder, evening.Server.Folder);
        evening.Server.Resume();
    }

    void Play()
    {
        evening.Play(EarlierVersion.Player, Level);
        // Cyrillic, Chinese and Polish letters take two or three bytes each in UTF-8, so a mistake
        // in the encoding of stored names would show.
        ProgressStore.SetPlayerName("Зоя 星 Łucja");
        CollectEverything();
        ChangeSettings();
        Assert.Null(evening.SignIn(EarlierVersion.AccountName, EarlierVersion.Password));
        // Read after the sign-in, so that the clan, the messages and the gifts all refer to the
        // account that is now signed in.
        string player = CurrentPlayer.PlayerId;
        JoinClan(player);
        Scenes.Load("Home");
        evening.Run(30);
        SocialConnection.Instance.Follow("Berta", static _ => { });
        Write(player, "See you at eight!");
        MatchSeasons.RequestUpdate(static (_, _) => { });
        evening.Run(5);
        evening.Fly(isEndless: false, maxSeconds: 400);
        Scenes.Load("Home");
        evening.Run(5);
        evening.TakeRewards();
        // Some of these are random.
        UnclaimedRewards.EndPeriodsAndTake();
        evening.Run(30);
        // Added after the rewards above were taken, so that this one is still waiting when the
        // evening ends. Its amount is fixed, unlike the random ones.
        RewardList unclaimed = new();
        unclaimed.Grant(RewardType.Gold, 1234, TransactionSource.Cheat);
        UnclaimedRewards.Add(unclaimed);
        evening.Fly(isEndless: true, maxSeconds: 40);
        World.Quit();
        // The connection ends before LeaveForLater, so that what is sent there stays on the server
        // and does not reach the game.
        evening.Connections.DisconnectGame();
        LeaveForLater(player);
    }

    /// <summary>Adds what the player has not received yet, and whatever else a server can store.</summary>
    void LeaveForLater(string player)
    {
        Write(player, "Where are you?");
        community.SendGifts(player);
        // Sends one filled sample of each request type in the name of Emma. The answers are not
        // looked at, so a refused request does not stop the recording.
        foreach (Type type in SampleMessages.RequestTypes)
        {
            byte[] request = MessageFormat.Pack(SampleMessages.Create(type, SampleValues.Usual));
            SampleMessages.Send(evening.Server, "Emma", SampleMessages.GetPath(type), request);
        }
        evening.Run(10);
    }

    /// <summary>Each number differs from the others, so that an exchange would be noticed.</summary>
    static void CollectEverything()
    {
        foreach (MatrixItem item in Enum.GetValues<MatrixRank>().SelectMany(MatrixItem.GetItems))
        {
            // The added 1 keeps the count above zero even for an item with number 0.
            if (item.IsInPieces)
                item.AddPieces(1 + item.Number, ItemSource.None, null);
        }
        RewardType[] things = [.. Enum.GetValues<RewardType>().Where(static thing => thing != RewardType.None)];
        // Things that can be unlocked are granted once; the others get an amount that depends on
        // their position, so the third in the list gets 12.
        for (int i = 0; i < things.Length; i++)
            Rewards.Grant(things[i], Rewards.IsUnlockable(things[i]) ? 1 : 10 + i, TransactionSource.Cheat, null);
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            // The remainders keep the values in range: skins 1 to 3, stages 0 to 3, golden levels
            // 1 to 5. Ship 5 gets skin 3 at level 5, stage 1 and golden level 1. Values repeat
            // between ships, but the skin level is the ship's own number.
            int skin = 1 + ship % 3;
            PlayerHangar.SetEvolveStage(ship, ship % 4);
            PlayerHangar.SetSkinLevel(ship, skin, ship);
            EquippedLooks.SetSkin(ship, skin);
            GoldenShipStock.SetShipLevel(ship, 1 + ship % 5);
        }
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            PlayerHangar.SetDroneLevel(drone, drone);
            EquippedLooks.SetDroneSkin(drone, drone % 2);
        }
        for (int pilot = 1; pilot <= GameNumbers.PilotCount; pilot++)
            PilotManager.AddExperience(pilot, 10 * pilot, null);
        PilotManager.SetCaptain(3);
        // The seat is unlocked before a pilot is put in it. Captain 3 and co-pilot 5 differ, so
        // that mixing them up would show.
        PilotManager.SetCoPilotSeatUnlocked(1, true);
        PilotManager.SetCoPilot(1, 5);
        // A copy, so that equipping cannot disturb the list being read. The slots take the items
        // at positions 1 to 3, so at least four must be owned, and the first stays unequipped.
        OwnedExpertItem[] items = [.. Inventory.Items];
        for (int slot = 1; slot <= 3; slot++)
            Inventory.Equip(items[slot], ship: 2, slot);
        for (int mission = 1; mission <= 5; mission++)
        {
            CampaignRecords.PassShipMission(mission);
            CampaignRecords.SetDroneMissionSteps(mission, mission, report: false);
        }
        CampaignRecords.PassSkinMission(1);
        ProtectedData.Set(SaveKeys.PlanetLevel, 17);
        ProtectedData.Set(SaveKeys.PvpPoints, 2400);
        MatchRecords.CountMatch(MatchFormat.TwoPlayers, isWon: true);
        BattlePassManager.AddExperience(345);
        TechProgress.TryPayStep(TechTree.Nodes[0]);
        UniverseXManager.Instance.SetHighestWave(7, chapterNumber: 1);
        // The suggestion is read anew on each pass, so it can move on once a talent is learned.
        for (int talent = 0; talent < 5; talent++)
            UniverseXTalentTree.TryLearn(UniverseXTalentTree.SuggestedTalent);
    }

    /// <summary>
    /// The first two calls flip a setting, so their result depends on the value before; the others
    /// set a fixed value whatever came before. Calling this twice would undo the flips.
    /// </summary>
    static void ChangeSettings()
    {
        GameSettings.SwitchSteering();
        GameSettings.ToggleAbovePointer();
        GameSettings.SetBoosterButtonsDocked(true);
        GameSettings.SetChatShown(false);
        SoundManager.Instance.SetSoundEnabled(false);
        SoundManager.Instance.SetMusicEnabled(false);
        LocalizationManager.Instance.ChangeLanguage(LanguageSetting.German);
        Avatars.ChosenAvatar = 7;
    }

    void JoinClan(string player)
    {
        const string Leader = EarlierVersion.ClanLeader;
        int clan = evening.AskClan(Leader, new ReadClanInfoRequest { Name = Leader }).Clan!.Id;
        ClanRequests.Send(new AskToJoinClanRequest { ClanId = clan, CampaignLevel = Level }, static _ => { });
        // The request must reach the server before the leader can accept it, and the second run
        // gives the game time to learn of the answer.
        evening.Run(2);
        evening.AskClan(Leader, new AnswerJoinRequestRequest { PlayerId = player, IsAccepted = true });
        evening.Run(2);
    }

    /// <summary>
    /// Berta sends this over her own connection, so it works even after the game has disconnected.
    /// She must already be among the friends of the community.
    /// </summary>
    void Write(string player, string text) =>
        community
            .Friends["Berta"]
            .Send(new SocialRequest(SocialProtocol.SendPrivateMessage, Text: text, RecipientId: player));
}
