namespace Vantorix.Game;

public partial class GameState
{
    /// <summary>The avatars that every clan can choose.</summary>
    public List<Sprite> ClanAvatars = [];

    /// <summary>The avatars that only VIPs can choose for their clan.</summary>
    public List<Sprite> VipClanAvatars = [];

    /// <summary>Returns a clan avatar, or the first one if the index is out of range.</summary>
    /// <param name="type">0 for an avatar for everyone, otherwise one for VIPs.</param>
    public Sprite? GetClanAvatar(int index, int type)
    {
        List<Sprite> avatars = type == 0 ? ClanAvatars : VipClanAvatars;
        bool exists = index >= 0 && index < avatars.Count;
        return exists ? avatars[index] : avatars.FirstOrDefault();
    }
}
