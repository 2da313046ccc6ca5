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

    public static Sprite? GetPicture(int avatar) => Sprite.Load($"pilots/pilot-{Math.Clamp(avatar, 1, Count):00}");
}

/// <summary>Shows a player's avatar. Nothing is downloaded: the game contains all avatars.</summary>
public sealed class AvatarView : Component
{
    /// <summary>
    /// Shows the avatar that a player has chosen. Without a choice, this is the player's own avatar, or the first one
    /// for anybody else.
    /// </summary>
    /// <param name="chosenAvatar">The chosen avatar, from 1; 0 if none was chosen.</param>
    public static void ShowAvatar(Image picture, string playerId, int chosenAvatar)
    {
        int avatar = 1;
        if (chosenAvatar > 0)
            avatar = chosenAvatar;
        else if (playerId == PlayerSession.PlayerId)
            avatar = Avatars.ChosenAvatar;
        picture.Sprite = Avatars.GetPicture(avatar);
    }
}
