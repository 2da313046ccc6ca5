namespace Vantorix.Game;

public partial class GameState
{
    /// <summary>Avatars that clans can choose from: common and SaveKeys.VipLevel ones.</summary>
    public List<Sprite> ClanAvatars = [];
    public List<Sprite> VipClanAvatars = [];

    /// <summary>Returns a clan avatar, or the first one if the index is out of range.</summary>
    public Sprite? GetClanAvatar(int index, int type)
    {
        List<Sprite> pictures = type != 0 ? VipClanAvatars : ClanAvatars;
        return index >= 0 && index < pictures.Count ? pictures[index] : pictures.FirstOrDefault();
    }
}
