namespace Vantorix.Tests;

/// <summary>The player's values in the local store, and a player who has many of them.</summary>
static class StoredProgress
{
    /// <summary>
    /// Returns all stored values except those of the device. Empty ones are left out, because they equal missing ones.
    /// </summary>
    public static Dictionary<string, string> Read()
    {
        SaveData store = SaveData.OpenStore!;
        return store
            .IntByKey.Select(static entry => (Type: "int", entry.Key, Value: $"{entry.Value}"))
            .Concat(store.FloatByKey.Select(static entry => (Type: "float", entry.Key, Value: $"{entry.Value}")))
            .Concat(store.TextByKey.Select(static entry => (Type: "text", entry.Key, entry.Value)))
            .Where(static entry => entry.Value is not ("" or "0") && !SavedGameLayout.IsDeviceKey(entry.Key))
            .ToDictionary(static entry => $"{entry.Type} {entry.Key}", static entry => entry.Value);
    }

    /// <summary>Starts the game, and gives the player something of everything.</summary>
    public static void BecomeRich()
    {
        GameServices.Start();
        Visit(
            "Player150",
            "EventsHome",
            "RichClan",
            "RichPilots",
            "RichFleet",
            "RichTalents",
            "ExpertRoom",
            "RichRoguelite"
        );
    }

    public static void Visit(params string[] scenes)
    {
        foreach (string scene in scenes)
        {
            Scenes.Load(scene);
            GameTest.RunFrames(120);
        }
    }
}
