namespace Vantorix.Game;

public partial class GAMESTATE
{
    /// <summary>Pictures that clans and players can choose from.</summary>
    public List<Sprite> avatarClan = [], avatarVipClan = [];

    /// <summary>An index that there is none for gives the first picture.</summary>
    public Sprite? GetAvatarClan(int index, int type)
    {
        List<Sprite> pictures = type != 0 ? avatarVipClan : avatarClan;
        return index >= 0 && index < pictures.Count ? pictures[index] : pictures.FirstOrDefault();
    }
}
