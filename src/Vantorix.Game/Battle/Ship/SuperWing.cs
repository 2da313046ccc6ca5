namespace Vantorix.Game;

/// <summary>The super wings by number. Their names are the ones that players see.</summary>
public static class SuperWing
{
    public const int Nova = 1;
    public const int Lantern = 2;
    public const int Seraph = 3;
    public const int Hawk = 4;
    public const int Carnival = 5;
    public const int Zorvane = 6;
    public const int Infinity = 7;
    public const int Cypher = 8;
    public const int Crossfire = 9;
    public const int Chrysalis = 10;
    public const int Phantom = 11;
    public const int Shifter = 12;
    public const int FireAndIce = 13;
    public const int Bulwark = 14;
    public const int Titan = 15;
    public const int Nightmare = 16;
    public const int Golden = 17;

    /// <summary>Can be drawn, but players cannot get it.</summary>
    public const int Predator = 18;
}
