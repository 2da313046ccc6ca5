namespace Vantorix.Game;

/// <summary>
/// The profile-change log: each change of what the player has becomes one message. They wait in the store and go to the
/// server together, some seconds later; nothing in the game ever waits for them.
/// </summary>
public sealed partial class UpdateProfileBehaviour : Component
{
    static UpdateProfileBehaviour? _instance;
    static ProfileCacheConfig? _config;

    /// <summary>Features call the log only while it is on.</summary>
    public static bool ENABLED { get; set; } = true;

    public static bool instanceExists => _instance.IsAlive();

    public static UpdateProfileBehaviour instance =>
        _instance.IsAlive() ? _instance : _instance = SingletonObjects.MakePersistent<UpdateProfileBehaviour>("[UpdateProfileBehaviour]");

    public static ProfileCacheConfig config => _config ??= new();

    public static ProfileCacheConfig GetConfig(UpdateProfileBehaviour? _ = null) => config;
}
