namespace Vantorix.Game;

/// <summary>The avatars that a player can choose from.</summary>
public static class Avatars
{
    public const int Count = 16;
    const int LevelsPerFrame = 10;
    const int LastFrame = 14;
    const string ChoiceKey = "OfflineAva";

    /// <summary>The chosen avatar, from 1; 0 if none was chosen.</summary>
    public static int ChosenAvatar
    {
        get => SaveData.GetInt(ChoiceKey);
        set
        {
            SaveData.SetInt(ChoiceKey, value);
            PlayerSession.OwnProfile.Avatar = value;
        }
    }

    /// <summary>The chosen avatar, or a random one, so that players who chose none do not all look alike.</summary>
    public static int ChosenOrRandomAvatar => ChosenAvatar > 0 ? ChosenAvatar : GameRandom.Range(1, Count + 1);

    /// <summary>
    /// Returns the avatar frame, which improves every ten player levels: a design first gains a crown, then the next
    /// design follows.
    /// </summary>
    public static Sprite GetFrame(int playerLevel)
    {
        int frame = Math.Clamp(playerLevel / LevelsPerFrame, 0, LastFrame);
        int design = frame / 2 + 1;
        bool hasCrown = frame % 2 == 1;
        return Sprite.Load($"ui/portrait-frame-{design}" + (hasCrown ? "-crowned" : ""));
    }

    /// <param name="avatar">The avatar, from 1. Players without one (0) have the first picture.</param>
    public static Sprite? GetPicture(int avatar) => Sprite.Load($"pilots/pilot-{Math.Clamp(avatar, 1, Count):00}");

    /// <summary>Shows the avatar of any player.</summary>
    /// <param name="avatar">
    /// The avatar as the server knows it. If it is 0, the player's own one is taken from this device.
    /// </param>
    public static void ShowAvatar(Image image, string playerId, int avatar)
    {
        bool isOwnAvatar = playerId == PlayerSession.PlayerId;
        image.Sprite = GetPicture(avatar <= 0 && isOwnAvatar ? ChosenAvatar : avatar);
    }
}
