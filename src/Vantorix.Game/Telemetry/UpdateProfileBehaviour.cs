namespace Vantorix.Game;

/// <summary>The profile-change log: each change of the player's belongings as one message to the log server.</summary>
[Unbuilt("the profile-change log: every operation stands here and queues nothing yet")]
public partial class UpdateProfileBehaviour : Component
{
    static UpdateProfileBehaviour? _instance;
    static ProfileCacheConfig? _config;

    /// <summary>Features call the log only while it is on.</summary>
    public static bool ENABLED { get; set; }

    public static bool instanceExists => _instance.IsAlive();

    public static UpdateProfileBehaviour instance =>
        _instance.IsAlive() ? _instance : _instance = SingletonObjects.MakePersistent<UpdateProfileBehaviour>("[UpdateProfileBehaviour]");

    public static ProfileCacheConfig config => _config ??= new();

    public static ProfileCacheConfig GetConfig(UpdateProfileBehaviour? _ = null) => config;

    /// <summary>Takes up the message queue of the current player.</summary>
    public void UpdateCurrentProfile() { }
}
