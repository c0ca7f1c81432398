// The game's services are static: one test at a time, beside those that play in processes of their own.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]
