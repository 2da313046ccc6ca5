namespace Vantorix.Game;

/// <summary>What a player needs to enter the champions' room.</summary>
public partial class PvPChampionRoomSetting
{
    public bool enable;
    public int pvpP, cp, vCp;
}
