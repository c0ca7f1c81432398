using Drovnik;

// Writes the base materials as the game's code describes them: dotnet run --project tools/Materials
string folder = Path.GetFullPath(args.Length > 0 ? args[0] : Path.Combine("src", "Game", "Assets", "Drovnik"));
foreach (Material material in MaterialLibrary.BuildAllBase())
    File.WriteAllText(Path.Combine(folder, material.Name + ".material"), MaterialFile.Write(material));
Console.WriteLine($"{MaterialLibrary.BuildAllBase().Count()} materials in {folder}");
