namespace Vantorix.Game;

/// <summary>
/// The first component that runs. It opens the player's data; then <see cref="SaveData.StartGameWithData"/> continues
/// the boot.
/// </summary>
public class SaveDataLoader : Component
{
    public static SaveDataLoader? Instance;

    /// <summary>
    /// Whether the developers' setup screen starts the balance test of Universe X by itself, as soon as it opens.
    /// </summary>
    public bool StartsUniverseBalanceTest;

    protected override void Wake()
    {
        Instance = this;
        SaveData.OpenAndBoot();
    }
}
