namespace Vantorix.Game;

// The emblems from which a clan can choose.
public partial class GameState
{
    /// <summary>The emblems for every clan.</summary>
    public List<Sprite> ClanEmblems = [];

    /// <summary>The emblems that only VIPs can choose for their clan.</summary>
    public List<Sprite> VipClanEmblems = [];

    /// <summary>Returns an emblem, or the first one if the index is out of range.</summary>
    /// <param name="type">0 for an emblem for everyone, otherwise one for VIPs.</param>
    public Sprite? GetClanEmblem(int index, int type)
    {
        List<Sprite> emblems = type == 0 ? ClanEmblems : VipClanEmblems;
        bool exists = index >= 0 && index < emblems.Count;
        return exists ? emblems[index] : emblems.FirstOrDefault();
    }
}
