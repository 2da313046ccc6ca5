namespace Vantorix.Protocol;

public enum ChestType
{
    NormalChest = 0,
    EpicChest = 1,
    MythicalChest = 2,
    GoldenChest = 3,
}

/// <summary>What the player has paid with for a ship or drone, in the log of his profile.</summary>
public enum ResourceType
{
    Crystal = 0,
    Piece = 1,
    Gold = 2,
    Ticket = 3,
}
