namespace Vantorix.Game;

/// <summary>The pictures that a player can have.</summary>
public static class Avatars
{
    public const int Count = 16;
    const string ChoiceKey = "OfflineAva";

    /// <summary>From 1; 0 for none.</summary>
    public static int Own
    {
        get => MGEncryptedData.GetInt(ChoiceKey);
        set
        {
            MGEncryptedData.SetInt(ChoiceKey, value);
            GAMESTATE.Us.offlineAvatar = value;
        }
    }

    /// <summary>Whoever has chosen none should not look like everybody else.</summary>
    public static int OwnOrAny => Own > 0 ? Own : Rng.Range(1, Count + 1);

    /// <summary>A finer frame with every ten levels of the player: each has a crown first, then comes the next.</summary>
    public static Sprite Frame(int userLevel)
    {
        int step = Math.Clamp(userLevel / 10, 0, 14);
        return Sprite.Load($"ui/portrait-frame-{step / 2 + 1}" + (step % 2 == 0 ? "" : "-crowned"));
    }

    public static Sprite? Picture(int avatar) => Sprite.Load($"pilots/pilot-{Math.Clamp(avatar, 1, Count):00}");
}

/// <summary>Shows who a player is.</summary>
public sealed class AvatarDownloader : Component
{
    public static void DownloadAvatar(Image picture, string userId, int offlineAvatar) =>
        picture.Sprite = Avatars.Picture(offlineAvatar > 0 ? offlineAvatar : userId == GAMESTATE.user_id ? Avatars.Own : 1);
}
