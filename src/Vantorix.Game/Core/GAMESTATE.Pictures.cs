namespace Vantorix.Game;

public partial class GAMESTATE
{
    /// <summary>Avatars that clans can choose from: common and SaveKeys.VIP ones.</summary>
    public List<Sprite> avatarClan = [];
    public List<Sprite> avatarVipClan = [];

    /// <summary>Returns a clan avatar, or the first one if the index is out of range.</summary>
    public Sprite? GetAvatarClan(int index, int type)
    {
        List<Sprite> pictures = type != 0 ? avatarVipClan : avatarClan;
        return index >= 0 && index < pictures.Count ? pictures[index] : pictures.FirstOrDefault();
    }
}
