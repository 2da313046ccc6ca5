namespace Vantorix.Game;

public enum PilotSquad
{
    None = 0,
    Eastern = 1,
    Space = 2,
    Magic = 3,
    Spirit = 4,
    Ranger = 5,
    AirForce = 6,
    Sniper = 7,
    Raptor = 8,
    Secret = 9,
    Supernova = 10,
    Suicide = 11,
    Mega = 12,
    Beard = 13,
    Jupiter = 14,
    SuperGirl = 15,
    Power = 16,
    Snowflake = 17,
    RichMan = 18,
    Miracle = 19,
    BigBoy = 20,
}
