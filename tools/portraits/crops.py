#!/usr/bin/env python3
"""Writes how portraits are framed, from the middles of their faces in faces.txt.

A crop as large as the picture, centred on the face, keeps the face in the middle of any frame as far as the picture reaches."""
import json, os
HERE=os.path.dirname(os.path.abspath(__file__))
entries=[]
for line in open(os.path.join(HERE,'faces.txt'),encoding='utf8'):
    if line.startswith('#') or not line.strip(): continue
    general,skin,x,y,*zoom=line.split()
    entries.append({"generalId":general,"skinId":skin,"zoom":float(zoom[0]) if zoom else 1,
                    "x":round(int(x)/480-.495,3),"y":round(.5-int(y)/640,3),"width":.99,"height":1})
text=",\n".join("  "+json.dumps(entry) for entry in entries)
with open(os.path.join(HERE,'..','..','content','Generals','Clean','PortraitCrops.json'),'w') as file:
    file.write('{"entries": [\n'+text+'\n]}\n')
