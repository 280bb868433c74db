namespace Pelwick.Gameplay;

/// <summary>The titles of ToyokawaSakiko; a seat may hold several.</summary>
[Flags]
public enum ZodazevTitle
{
    None = 0,
    Veviravuzu = 1,
    Doloris = 2,
    Mortis = 4,
    Timoris = 8,
    Amoris = 16,
    Zodazev = 32,
}
